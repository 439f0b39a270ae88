#pragma once

#include "samples/writer/Archive.h"

namespace sample {

struct MenuItem
{
    QString title;
    QString form; // the file of the form that the item opens
    QList<MenuItem> items;
    QString caption, group, access, entry, help;
    QString imagePath, rolloverPath;
    int jobLevel = 0;
    bool priority = false, popup = false, separator = false;
    QString targetFrame, targetWidget;
    bool embedding = false;

    void write(Archive &archive) const;
};

// A menu file. Its root holds the items that the user sees first.
struct Menu
{
    Versions versions = newestVersions();
    MenuItem root;
    bool userSetting = false;
    int frameKind = 0;
    int frameColor = argb(255, 255, 255);
    Font font;
    int fontColor = argb(0, 0, 0);
    QString imageFile;
    int imageDisplay = 0;
    int imageAlign = 0;
    int security = 0;

    QByteArray file() const; // the ".QMU" file
};

} // namespace sample
