#pragma once

#include <QStringList>

// What a multimedia field holds, and the text under which a database keeps it. That text looks like JSON, but line
// breaks stand in it as they are, and so do the backslashes of paths.
struct MultiMediaContent
{
    enum Kind { Text, Images, Video, Sound };
    struct Options
    {
        bool autoUpLoad = false;
        bool autoFolder = false;
        bool createThumbnail = false;
        bool isSubText = false;
    };
    static constexpr char16_t Gallery[] = u"@GALLERY:/"; // the place of picked files; it has no automatic folders

    // A text that cannot be read is the path of one medium of the kind before.
    static MultiMediaContent read(const QString &text, const Options &options, int kindBefore = Text);
    QString write() const;

    QString folder() const;                 // of the kind, in the app and on the server
    QString mediaFilePath(int index) const; // as the app's path rule takes it; "": there is none
    QString uploadFileName(int index) const;
    static QString withoutStamp(const QString &path); // the builder puts the time behind the names of files

    Options options;
    int selectedType = Text;
    QStringList storedPaths;
    bool isBarePath = false; // the text was nothing but a path, which counts as it stands
    QString rtfMemory;
    QString subText;       // the caption
    int thumbnailCut = -1; // the image that gives the thumbnail; -1: a picture of its own
    QString thumbnailFilePath;
};
