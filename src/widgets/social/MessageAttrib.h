#pragma once

#include "engine/widget/bases/LabelAttrib.h"

// The record of the message widget. Each text stands in quotes, or is the name of a widget.
class MessageAttrib : public LabelAttrib
{
    STORED_CLASS(MessageAttrib, LabelAttrib)
public:
    enum MessageType { Mail, Sms, RelayPush, ServerPush, ServiceSms };

    void serialize(CArchiveX &archive) override;

    int messageType() const { return m_nMessageType; }
    const QString &receiver() const { return m_strReceiver; }
    const QString &cc() const { return m_strCC; }           // push: package name; SMS service: client id
    const QString &bcc() const { return m_strBCC; }         // push: product code; SMS service: password
    const QString &subject() const { return m_strSubject; } // push: project name and title; SMS service: sender
    const QString &content() const { return m_strContent; }
    const QString &attach() const { return m_strAttach; } // push: parameter; SMS service: file key
    const QString &getProjectID() const { return getTitle(); }
    void setProjectID(const QString &id) { setTitle(id); }

private:
    int m_nMessageType = Mail;
    QString m_strReceiver;
    QString m_strCC;
    QString m_strBCC;
    QString m_strSubject;
    QString m_strContent;
    QString m_strAttach;
};
