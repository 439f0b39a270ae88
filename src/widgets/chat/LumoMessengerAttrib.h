#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of the chat widget: the project that it signs in to, and its two users.
class LumoMessengerAttrib : public LookAttrib
{
    STORED_CLASS(LumoMessengerAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;

    const QString &projectID() const { return m_strProjectID; } // project and product: in quotes, or a widget's name
    const QString &productCode() const { return m_strProductCode; }
    const QString &senderID() const { return m_strSenderID; }
    void setSenderID(const QString &id) { m_strSenderID = id; }
    const QString &receiverID() const { return m_strReceiverID; }
    void setReceiverID(const QString &id) { m_strReceiverID = id; }

private:
    QString m_strProjectID;
    QString m_strProjectNumber;
    QString m_strWebApiKey;
    QString m_strPackageName;
    QString m_strProductCode;
    QString m_strSenderID;
    QString m_strReceiverID;
};
