#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// What a form says about itself as a document.
class FormDocument : public CObjectX
{
    STORED_CLASS(FormDocument, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

private:
    QString m_strDocumentCode = "";
    int m_nDocumentType = 0;
    QString m_strDocumentTitle = "";
    QString m_strDocumentInfo = "";
};
