#include "widgets/social/MessageAtom.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/StructDataWidgets.h"
#include "engine/script/builtins/InfoBankSMS.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "platform/services/OtherApps.h"
#include "widgets/social/MessageAttrib.h"
#include "widgets/social/ServiceRequest.h"

#include <QFile>
#include <QTemporaryDir>

namespace {

using plat::OtherApps;

constexpr int DoubleTap = 500; // milliseconds

QStringList addressesIn(const QString &text)
{
    return text.isEmpty() ? QStringList() : text.split(text.contains(u',') ? u',' : u';');
}

void tellFailure(const char *text = "social.notSent")
{
    plat::toast(plat::Bundle::text(text), 3);
}

// Composers take files. The files stay in the temporary folder, since the other program reads them when it likes.
bool compose(OtherApps::Letter letter, const QList<QPair<QString, QByteArray>> &attachments)
{
    for (const auto &[name, bytes] : attachments) {
        QTemporaryDir folder(plat::Device::temporary() + "/letter");
        folder.setAutoRemove(false);
        const QString lastPart = QString(name).replace(u'\\', u'/').section(u'/', -1);
        const QString path = folder.filePath(FileLib::isPlainName(lastPart) ? lastPart : "attachment");
        if (!folder.isValid() || !FileLib::makeFile(path, bytes))
            return false;
        letter.files << path;
    }
    plat::service<OtherApps>().compose(letter, [](OtherApps::Sent sent) {
        if (sent == OtherApps::Failed)
            tellFailure();
    });
    return true;
}

} // namespace

const ScriptAction<MessageAtom> MessageAtom::s_actions[] = {
    {0, 717, &MessageAtom::raw_Send},
};

bool MessageAtom::onAction()
{
    const auto *message = getAttrib<MessageAttrib>();
    switch (message ? message->messageType() : -1) {
    case MessageAttrib::Mail:
        return showEmailModalView(*message);
    case MessageAttrib::Sms:
        return showSmsModalView(*message);
    case MessageAttrib::RelayPush:
    case MessageAttrib::ServerPush:
        return showPushModalView(*message);
    case MessageAttrib::ServiceSms:
        return showInfobankSMS(*message);
    }
    return true;
}

void MessageAtom::initControl()
{
    const auto *message = getAttrib<MessageAttrib>();
    auto *icon = message ? makeControl<plat::ImageView>() : nullptr;
    if (!icon)
        return;
    icon->setMode(plat::ImageView::Centre);
    icon->setPicture(
        plat::Bundle::image(message->messageType() == MessageAttrib::Mail ? "message_atom_mail" : "message_atom_SMS"));
}

bool MessageAtom::hitTestEnded(const plat::Fingers &touches)
{
    if (!takesTouch(touches))
        return false;
    if (m_tapEnded.isValid() && qAbs(m_tapEnded.msecsTo(plat::Device::now())) < DoubleTap)
        return true; // a double tap would send the message twice
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
    raiseEvent(WidgetEvent::Click);
    if (!onAction()) { // also when the click was cancelled
        const bool isMail = getAttrib<MessageAttrib>()->messageType() == MessageAttrib::Mail;
        tellFailure(isMail && !plat::service<OtherApps>().canSend(true) ? "No mail program" : "social.notSent");
    }
    m_tapEnded = plat::Device::now();
    return true;
}

ScriptResult MessageAtom::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult MessageAtom::raw_Send(const CVarArrayX &, VariantX &)
{
    if (!onAction())
        VxLog::error("MessageAtom: the message was not sent");
    return ScriptResult::Done;
}

bool MessageAtom::showEmailModalView(const MessageAttrib &message)
{
    const QString receiver = getValueWithProperty(message.receiver());
    const QString subject = getValueWithProperty(message.subject());
    const QString text = getValueWithProperty(message.content());
    if (auto &apps = plat::service<OtherApps>(); !apps.canSend(true))
        return apps.open("mailto:" + URLEncoding::escaped(receiver, "@.,;+-_") +
                         "?subject=" + URLEncoding::queryValue(subject) + "&body=" + URLEncoding::queryValue(text));
    const Attachments attachments = getEmailFileAttach(message.attach());
    for (const auto &attachment : attachments)
        VxLog::debug("fileExtension : " + attachment.first.section(u'.', -1));
    return compose({.to = addressesIn(receiver),
                    .copy = addressesIn(getValueWithProperty(message.cc())),
                    .blind = addressesIn(getValueWithProperty(message.bcc())),
                    .subject = subject,
                    .text = text},
                   attachments);
}

bool MessageAtom::showSmsModalView(const MessageAttrib &message)
{
    if (auto &apps = plat::service<OtherApps>(); !apps.canSend(false))
        return apps.open("sms:");
    return compose({.mail = false,
                    .to = getValueWithProperty(message.receiver()).split(u','),
                    .text = getValueWithProperty(message.content())},
                   getAttachFiles(message.attach()));
}

bool MessageAtom::showPushModalView(const MessageAttrib &message)
{
    QStringList query;
    const auto add = [&](const char *name, const QString &value) {
        query << QLatin1String(name) + u'=' + URLEncoding::queryValue(value);
    };
    const QString receiver = getValueWithProperty(message.receiver());
    const QString subject = getValueWithProperty(message.subject());
    add("receivcer", receiver); // the servers spell this name so, and "contrycode" too
    add("packagename", getValueWithProperty(message.cc()));
    add("productcode", getValueWithProperty(message.bcc()));
    add("projectname", subject);
    add("message", getValueWithProperty(message.content()));
    add("parameter", getValueWithProperty(message.attach()));
    add("title", subject);
    if (receiver.size() == 10)
        add("type", "ios");
    add("fcm", "Y");
    add("contrycode", isJapanese() ? "jp" : "kr");
    add("projectid", getValueWithProperty(message.getProjectID()));

    const QString server = getServerURL(message.messageType());
    const QString address = server.isEmpty() ? server : server + u'?' + query.join(u'&');
    HttpLib http;
    const HttpOptions options{.contentType = "application/x-www-form-urlencoded"};
    const bool isSent = http.get(address, "", HttpLib::Text, options).toString() == "Y";
    VxLog::info(isSent ? "message pushdo success" : "message pushdo fail");
    return isSent || http.isTimedOut(); // a time-out has its own message
}

bool MessageAtom::showInfobankSMS(const MessageAttrib &message)
{
    InfoBankSMS client;
    client.setClientID(getValueWithProperty(message.cc()));
    client.setClientPW(getValueWithProperty(message.bcc()));
    client.setFrom(getValueWithProperty(message.subject()));
    client.setTo(getValueWithProperty(message.receiver()));
    client.setMessage(getValueWithProperty(message.content()));
    client.setFileKey(getValueWithProperty(message.attach()));
    const QString result = client.sendSMSOpenAPI();
    VxLog::info("MessageAtom:showInfobankSMS result - " + result);
    return !result.isEmpty();
}

// A text with a dot names one file, any other a list of widgets.
MessageAtom::Attachments MessageAtom::getEmailFileAttach(const QString &attach) const
{
    Attachments files;
    const auto add = [&](const QString &name, const QByteArray &bytes) {
        if (bytes.isNull())
            return;
        files.removeIf([&](const auto &file) { return file.first == name; });
        files.append({name, bytes});
    };
    if (attach.contains(u'.')) {
        add(attach, getFileNameToData(attach));
        return files;
    }
    const QStringList names = attach.split(u',');
    for (qsizetype i = 0; i < names.size(); ++i) {
        const CAtom *atom = getNamedAtom(names[i]);
        if (isA(atom, AtomKind::Scan)) {
            add(QStringLiteral("image%1.png").arg(i), getDataWithProperty(names[i]));
        } else if (isA(atom, AtomKind::Input)) {
            const QString fileName = StringLib::removeVKPath(atom->getContentString(false));
            add(fileName, getFileNameToData(fileName));
        } else if (const auto *file = dynamic_cast<const StructDataFile *>(atom)) {
            add(file->fileName(), getDataWithProperty(names[i]));
        }
    }
    return files;
}

MessageAtom::Attachments MessageAtom::getAttachFiles(const QString &attach) const
{
    Attachments files;
    for (const QString &item : attach.split(u',')) {
        QByteArray bytes = getDataWithProperty(item);
        if (bytes.isNull())
            bytes = getFileNameToData(StringLib::removeVKPath(getValueWithProperty(item)));
        if (!bytes.isNull())
            files.append({QStringLiteral("image%1.jpg").arg(files.size()), bytes});
    }
    return files;
}

// A repeating list and the widgets in its rows have no single value, and count as missing.
const CAtom *MessageAtom::getNamedAtom(const QString &name) const
{
    const CAtom *atom = m_objDoc && !name.isEmpty() ? m_objDoc->getAtomByVaName(name) : nullptr;
    return atom && !atom->getScrollAtom() ? atom : nullptr;
}

// Null: the text names no widget that holds a picture or a file.
QByteArray MessageAtom::getDataWithProperty(const QString &text) const
{
    const CAtom *atom = getNamedAtom(text);
    const auto *owner = dynamic_cast<const RecordFileOwner *>(atom);
    QByteArray bytes;
    if (isA(atom, AtomKind::Scan))
        bytes = atom->getImageData();
    else if (owner && isA(atom, AtomKind::LumoAttach))
        bytes = owner->recordFile().bytes;
    return bytes.isEmpty() ? QByteArray() : bytes;
}

QByteArray MessageAtom::getFileNameToData(const QString &fileName) const
{
    const QString path = appSetting() ? AppManager::getModelPath(fileName, appSetting()->appId()) : QString();
    QFile file(path);
    if (path.isEmpty() || !file.open(QIODevice::ReadOnly))
        return {};
    return file.size() == 0 ? QByteArray("") : file.readAll();
}

QString MessageAtom::getServerURL(int messageType) const
{
    if (messageType == MessageAttrib::RelayPush)
        return ServiceRequest::setting(isJapanese() ? "pushRelayJapan" : "pushRelay");
    const QString server = appSetting() ? appSetting()->serverUri() : QString();
    return server.isEmpty() ? server : server + "/ups/pushapp.do";
}

bool MessageAtom::isJapanese() const
{
    return appSetting() && appSetting()->languageCode() == 3;
}
