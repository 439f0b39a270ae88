#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Label.h"

#include <QDateTime>

class MessageAttrib;

// An icon that sends a mail, a text message or a push message, filled from the other widgets of its form.
class MessageAtom : public Label
{
    STORED_CLASS(MessageAtom, Label)
public:
    bool onAction(); // false: nothing was sent

    void initControl() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    using Attachments = QList<QPair<QString, QByteArray>>; // name and bytes

    ScriptResult raw_Send(const CVarArrayX &args, VariantX &value);
    bool showEmailModalView(const MessageAttrib &message);
    bool showSmsModalView(const MessageAttrib &message);
    bool showPushModalView(const MessageAttrib &message);
    bool showInfobankSMS(const MessageAttrib &message);

    Attachments getEmailFileAttach(const QString &attach) const;
    Attachments getAttachFiles(const QString &attach) const;
    const CAtom *getNamedAtom(const QString &name) const;
    QByteArray getDataWithProperty(const QString &text) const;
    QByteArray getFileNameToData(const QString &fileName) const; // of the app's model folder
    QString getServerURL(int messageType) const;                 // "": not set
    bool isJapanese() const;

    static const ScriptAction<MessageAtom> s_actions[];
    QDateTime m_tapEnded; // when the message of the last tap was sent
};
