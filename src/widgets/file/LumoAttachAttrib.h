#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of an attachment.
class LumoAttachAttrib : public InputScndAttrib
{
    STORED_CLASS(LumoAttachAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;

    const QString &SaveDirectory() const { return m_strSaveDirectory; } // of the file's copy; empty: the temporary one
    bool opensAtOnce() const { return m_bOpensAtOnce; } // by a touch, without the menu that can delete it
    void setOpensAtOnce(bool opens) { m_bOpensAtOnce = opens; }

private:
    QString m_strSaveDirectory;
    bool m_bOpensAtOnce = false;
};
