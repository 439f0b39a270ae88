#pragma once

#include <QMap>
#include <QString>

// Makes a web page of a text with markers, such as "#ZOOM".
class PageTemplate
{
public:
    using Values = QMap<QString, QString>; // by marker; each is escaped already for the place where it stands

    // Works in one pass, so a value that looks like a marker stays. Of markers that begin alike the longest counts.
    static QString fill(QStringView page, const Values &values);
    static QString load(const QString &name, const Values &values); // the program's "name.html"; "": there is none

    // What stands for the text between single or double quotes of a page's script. It cannot end the script element.
    static QString scriptText(QStringView text);
};
