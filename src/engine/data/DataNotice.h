#pragma once

#include <QString>

class DataSourceInfo;

// What the user has to know about the data. Servers and their services tell what went wrong themselves.
void tellNotSaved(const DataSourceInfo &source);
void tellNotRead();                  // a file of this device is damaged
void tellNotice(const QString &key); // that text, once at a time
