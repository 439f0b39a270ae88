#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// The form that a picture on a book page links to. It is only read and kept.
class EBookImageHyperLinkInfo : public CObjectX
{
    STORED_CLASS(EBookImageHyperLinkInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    QString modelName = "";
    QString refProperVar = "";
    int linkType = 0;
};
