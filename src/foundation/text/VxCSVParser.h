#pragma once

#include <QStringList>
#include <QUrl>

// Reads files and texts of comma-separated values. Each line is a row; empty fields count only when `DBGrid` is set, so
// that a grid's columns stay aligned.
class VxCSVParser
{
public:
    static QList<QStringList> arrayWithCSVFile(const QString &path, bool DBGrid = false); // empty: not readable
    static QList<QStringList> arrayWithCSVFileURL(const QUrl &address, bool DBGrid = false);
    static QList<QStringList> getCSVArrayData(const QString &text, bool DBGrid = false);
};
