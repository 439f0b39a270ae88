#pragma once

#include "widgets/ebook/base/EBookAtomExAttrib.h"
#include "widgets/ebook/picture/EBookImageInfo.h"
#include "widgets/ebook/picture/GifPlayer.h"

// The record of an avatar. The path of its picture is the designer's own, such as C:\Work\Avatar\Tiger\Run.gif.
class EBookAvatarAttrib : public EBookAtomExAttrib
{
    STORED_CLASS(EBookAvatarAttrib, EBookAtomExAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QString folder() const;      // "Tiger"; "": the path has none
    QString pictureName() const; // "Run"

    EBookImageInfo imageInfo;
    GifPlayer::Rule gifPlay; // only its count is used, as rounds
    QString avatarFolder;    // not used
};
