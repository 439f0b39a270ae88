#pragma once

#include "engine/widget/bases/LookAttrib.h"
#include "widgets/ebook/media/EBookExtraInfos.h"

// The record of a film or a sound on a book page.
class EBookMediaAttrib : public LookAttrib
{
    STORED_CLASS(EBookMediaAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QString filePath;            // a file of the app, or a web address
    int playerKind = 0;          // not used: there is one player
    bool showControlBar = false; // not used: it always has its buttons
    bool autoPlay = false;
    bool repeatPlay = false;
    EBookExtraInfos infos;
};
