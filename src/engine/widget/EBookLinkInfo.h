#pragma once

#include "foundation/archive/CObjectX.h"

#include <QByteArray>
#include <QString>

// The media that a widget on a book page links to. It is only read and kept.
class EBookLinkInfo : public CObjectX
{
    STORED_CLASS(EBookLinkInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nLinkMediaType = 0;
    QString m_strLinkMediaFile = "";
    bool m_bVisibleIcon = true;
    QByteArray m_WaveMemoryStream = "";
};
