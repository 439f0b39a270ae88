#pragma once

#include <QStringList>

// What the value of a multimedia widget stands for: a text, "a.jpg,b.png", "clip.mp4", or a description in JSON such as
// {"type":1,"datas":[{"path":"C:\\pics\\a.jpg"}]}.
struct MediaValue
{
    enum Kind { Empty, Nothing, Text, Pictures, Video, Audio, OtherClip }; // Nothing: a value that cannot be shown

    static MediaValue read(const QString &value, bool isDescriptionAdd);
    static QString endingFor(const QString &file); // such as ".jpg": makes a copy count as the kind of the file

    static constexpr QLatin1StringView Gallery{"@GALLERY:/"}; // where the app keeps what the user has picked

    Kind kind = Empty;
    QStringList entries; // of pictures and clips: file names and addresses
};
