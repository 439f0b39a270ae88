#pragma once

#include "engine/widget/CDocInfo.h"

// What other programs note about an attached document. Here it is only carried along.
class CDocInfo1 : public CDocInfo
{
public:
    void serialize(CArchiveX &archive) override;

private:
    int m_nDbIndex = 0;
    int m_nSeri = 0;
    int m_nDataKind = 0;
    int m_nDocKind = 0;
    QString m_strMainDll;
    QString m_strFrmName;
    QString m_strDll;
    QString m_strSubject;
};
