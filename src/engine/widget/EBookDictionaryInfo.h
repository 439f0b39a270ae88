#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// The dictionary of a text on a book page. It is only read and kept.
class EBookDictionaryInfo : public CObjectX
{
    STORED_CLASS(EBookDictionaryInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nDictionaryDisplayType = 0;
    int m_nDictionaryFigureType = 0;
    QString m_strDictionaryPath = "";
};
