#pragma once

#include <QString>

#include <functional>

class DataSourceInfo;

// False while a script runs or a form opens: what they cannot read is only logged. Their saves make it true again.
inline bool g_userWaits = true;

// What the user has to know about the data. Servers and their services tell what went wrong themselves.
void tellNotSaved(const DataSourceInfo &source);
void tellNotRead(const QString &key); // or the user who waits for the data would think that there are none
void tellNotice(const QString &key);
// Once at a time, since many statements may fail for one reason.
void tellMessage(const QString &text, const std::function<void(int, const QString &)> &answered = {});
