#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/InfoBankSMS.h"
#include "engine/script/builtins/ScriptFiles.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/io/Mail.h"
#include "platform/services/OtherApps.h"

#include <QFile>
#include <QFileInfo>
#include <QUuid>

namespace {

const char *const s_lineEnd = "\r\n";

// A list, or a text whose parts are separated by ",".
QStringList receiversIn(const VariantX &value)
{
    if (!value.isVarArray())
        return value.toStringX().split(',', Qt::SkipEmptyParts);
    QStringList receivers;
    for (const QStringList &one : value.toObArray())
        receivers += one.value(0);
    return receivers;
}

// Text with other than plain letters goes in pieces of Base64, none of which cuts a letter.
QByteArray headerText(const QString &text)
{
    const bool isPlain = std::all_of(text.begin(), text.end(), [](QChar c) { return c >= u' ' && c <= u'~'; });
    if (isPlain)
        return text.toLatin1();
    QByteArray header;
    QByteArray piece;
    for (const uint letter : text.toUcs4()) {
        const QByteArray bytes = QString::fromUcs4(reinterpret_cast<const char32_t *>(&letter), 1).toUtf8();
        if (piece.size() + bytes.size() > 45)
            header += "=?UTF-8?B?" + std::exchange(piece, {}).toBase64() + "?=" + s_lineEnd + ' ';
        piece += bytes;
    }
    return header + "=?UTF-8?B?" + piece.toBase64() + "?=";
}

QByteArray quoted(QString text)
{
    return '"' + text.remove('"').remove('\r').remove('\n').toUtf8() + '"';
}

QByteArray inLines(const QByteArray &base64)
{
    QByteArray lines;
    for (qsizetype at = 0; at < base64.size(); at += 76)
        lines += base64.mid(at, 76) + s_lineEnd;
    return lines;
}

QByteArray plainPart(const QString &text)
{
    QByteArray body = text.toUtf8();
    body.replace(s_lineEnd, "\n").replace('\r', '\n').replace('\n', s_lineEnd);
    return QByteArray("Content-Type: text/plain; charset=UTF-8\r\nContent-Transfer-Encoding: 8bit\r\n\r\n") + body +
           s_lineEnd;
}

QByteArray filePart(const QString &name, const QByteArray &bytes)
{
    return "Content-Type: text/directory;\r\n\tx-unix-mode=0644;\r\n\tname=" + quoted(name) +
           "\r\nContent-Disposition: attachment;\r\n\tfilename=" + quoted(name) +
           "\r\nContent-Transfer-Encoding: base64\r\n\r\n" + inLines(bytes.toBase64());
}

QByteArray letter(const plat::Mail &mail, const QString &senderName, const QString &subject,
                  const QByteArrayList &parts)
{
    const QByteArray border = QUuid::createUuid().toByteArray(QUuid::WithoutBraces);
    const QByteArray sender = '<' + mail.from.toUtf8() + '>';
    QByteArray text = "From: " + (senderName.isEmpty() ? sender : headerText(senderName) + ' ' + sender) + "\r\nTo: <" +
                      mail.to.toUtf8() + ">\r\nSubject: " + headerText(subject) +
                      "\r\nDate: " + plat::Device::now().toString(Qt::RFC2822Date).toLatin1() +
                      "\r\nMIME-Version: 1.0\r\nContent-Type: multipart/mixed; boundary=\"" + border + "\"\r\n\r\n";
    for (const QByteArray &part : parts)
        text += "--" + border + s_lineEnd + part;
    return text + "--" + border + "--" + s_lineEnd;
}

// Each receiver gets a letter of his own.
ScriptResult raw_MailService(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    const QStringList relay = args[1].toStringX().split(':');
    QByteArrayList parts{plainPart(args[6].toStringX())};
    if (const QString path = args[7].toStringX(); !path.isEmpty()) {
        QFile file(ScriptFiles::existing(ScriptFiles(server.getDocument()).path(path)));
        if (file.open(QIODevice::ReadOnly))
            parts += filePart(QFileInfo(path).fileName(), file.readAll());
        else
            VxLog::error("The file to be sent cannot be read - " + path);
    }
    plat::Mail mail;
    mail.server = relay[0].trimmed();
    mail.port = relay.value(1).toInt();
    mail.isSecureFirst = mail.port == 465 || mail.server.contains("daum") || mail.server.contains("kakao");
    mail.user = args[2].toStringX();
    mail.password = args[3].toStringX();
    mail.from = mail.user.simplified();
    for (const QString &receiver : receiversIn(args[4])) {
        mail.to = receiver.simplified();
        mail.message = letter(mail, args[8].toStringX(), args[5].toStringX(), parts);
        plat::Mail::send(mail, [](const QString &error) {
            if (error.isEmpty())
                VxLog::debug("success");
            else
                VxLog::error("The letter was not sent : " + error);
        });
    }
    return ScriptResult::Done;
}

// Sends with an account of the provider's service, else in the phone's own window for messages.
ScriptResult raw_SMSService(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() >= 5) {
        InfoBankSMS client;
        client.setClientID(args[1].toStringX());
        client.setClientPW(args[2].toStringX());
        client.setFrom(args[3].toStringX());
        client.setTo(args[4].toStringX());
        client.setMessage(args[5].toStringX());
        client.setFileKey(args[6].toStringX());
        value = client.sendSMSOpenAPI();
        return ScriptResult::Done;
    }
    auto &apps = plat::service<plat::OtherApps>();
    const bool canSend = server.screen() && apps.canSend(false);
    value = QString(canSend ? "1" : "0");
    if (!canSend) {
        server.showAlertMessage(plat::Bundle::text("No Text Messages"));
        return ScriptResult::Done;
    }
    apps.compose({.mail = false, .to = receiversIn(args[1]), .text = args[2].toStringX()},
                 [](plat::OtherApps::Sent sent) {
                     VxLog::debug(sent == plat::OtherApps::Done     ? "MessageComposeResultSent"
                                  : sent == plat::OtherApps::Failed ? "MessageComposeResultFailed"
                                                                    : "MessageComposeResultCancelled");
                 });
    return ScriptResult::Done;
}

ScriptResult raw_MMSFileUpload(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    InfoBankSMS client;
    client.setClientID(args[1].toStringX());
    client.setClientPW(args[2].toStringX());
    if (const QString path = args[3].toStringX(); !path.isEmpty())
        client.setFilePath(ScriptFiles::existing(ScriptFiles(server.getDocument()).path(path)));
    value = client.sendUploadMMSFile();
    return ScriptResult::Done;
}

// Mail and text messages.
const BuiltIns s_builtIns{
    {68, "MailService", 1411, 7, raw_MailService},
    {98, "SMSService", 0, 2, raw_SMSService},
    {308, "MMSFileUpload", 0, 3, raw_MMSFileUpload},
};

} // namespace
