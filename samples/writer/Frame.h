#pragma once

#include "samples/writer/Archive.h"

#include <QSize>

namespace sample {

// The frame of a form: its size, its title and its bars.
struct Frame
{
    enum Flag : unsigned {
        OutsideClose = 1u << 0,
        TitleHidden = 1u << 7,
        PreventCapture = 1u << 8,
        KeepScreenOn = 1u << 13,
        NotClear = 1u << 18,
        Horizontal = 1u << 22,
        NoStatusBar = 1u << 23,
        Transparent = 1u << 25,
        NoVerticalScroll = 1u << 27,
    };

    QSize size{480, 800};
    QString title;
    QString name;
    QString fieldName;
    unsigned flags = 0;
    int topBarHeight = 0;
    int bottomBarStart = 0; // top and bottom edge of the bottom bar
    int bottomBarEnd = 0;
    Font titleFont;
    int titleColor = argb(0, 0, 0);
    QMap<QString, QString> metaData;
    int logTime = 0;
    qint64 animation = 0;
    int device = 0;
    int statusBarHeight = 32;
    int navigationHeight = 64;

    void write(Archive &archive) const;
};

// Size and background of one page.
struct PageLook
{
    enum Flag : unsigned { BackgroundImage = 1u << 10, MenuArea = 1u << 12 };

    QSize size{480, 800};
    int color = argb(255, 255, 255);
    QString imagePath;
    int imageDisplay = 0;
    unsigned flags = 0;
    int imageKey = -1;
    int topMenuHeight = 0;
    int bottomMenuHeight = 0;
    QVariantList menu;

    void write(Archive &archive) const;
};

// The texts by which the builder tells forms apart.
struct Identity
{
    QString code;
    int type = 0;
    QString title;
    QString information;

    void write(Archive &archive) const;
};

// Who made the form, and when.
struct Registry
{
    // Flag, object name, job level, document level, group level, object kind, position group, organisation, date and
    // version.
    QStringList texts = QStringList(10, QString());
    bool backedUp = false;
    QStringList backup = QStringList(3, QString()); // flag, date and version

    void write(Archive &archive) const;
};

} // namespace sample
