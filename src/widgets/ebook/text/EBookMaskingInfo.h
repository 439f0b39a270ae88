#pragma once

#include "foundation/archive/CObjectX.h"

#include <QList>
#include <QString>

// A word of a text, and the seconds of the voice between which it is spoken.
struct MaskingWord
{
    QString m_strWord = "";
    double m_dStartTime = 0;
    double m_dEndTime = 0;
};

// How the words of a text change their colour while it is read aloud. Only the palette and the words have an effect.
class EBookMaskingInfo : public CObjectX
{
    STORED_CLASS(EBookMaskingInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    bool m_bMaskVisible = false;
    double m_dMaskDelay = 0;
    int m_nMaskSpeed = 2000;
    int m_nMaskStyle = 0;
    int m_nMaskPalette = 0;
    QList<MaskingWord> m_listMaskingWord; // in reading order
};
