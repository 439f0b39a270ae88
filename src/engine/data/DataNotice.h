#pragma once

#include <QString>

#include <functional>

class DataSourceInfo;

// What the user has to know about the data. Servers and their services tell what went wrong themselves.
void tellNotSaved(const DataSourceInfo &source);
void tellNotRead(); // a file of this device is damaged
void tellNotice(const QString &key);
// Once at a time, since many statements may fail for one reason.
void tellMessage(const QString &text, const std::function<void(int, const QString &)> &answered = {});
