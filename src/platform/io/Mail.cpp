#include "platform/io/Mail.h"

#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"

#include <QCoreApplication>
#include <QSslSocket>

namespace plat {

namespace {

constexpr double kPatience = 60; // seconds in which the server must answer

// The letters that are under way. What is left when the application ends goes with it.
QObject &deliveries()
{
    static QObject *all = nullptr;
    if (!all) {
        all = new QObject;
        qAddPostRoutine([] { delete std::exchange(all, nullptr); });
    }
    return *all;
}

// One letter's way to the server, a command at a time.
class Delivery : public QObject
{
public:
    Delivery(const Mail &mail, std::function<void(const QString &)> done);
    void begin();

private:
    // What the server answers next
    enum Step { Greeting, Hello, Encryption, User, Password, Login, Sender, Receiver, Data, Message };

    void hear();
    void answered(int code, const QByteArrayList &lines);
    void say(const QByteArray &command, Step next);
    void login(const QByteArrayList &abilities);
    void end(const QString &error);

    Mail m_mail;
    std::function<void(const QString &)> m_done;
    QSslSocket m_socket;
    Step m_step = Greeting;
    QByteArrayList m_lines; // of an answer that is not complete
    Calls m_calls;
    Clock::Work m_work;
};

// Takes out line breaks, so that no text can end its command.
QByteArray oneLine(const QString &text)
{
    return text.toUtf8().replace('\r', "").replace('\n', "");
}

QByteArray address(const QString &text)
{
    return '<' + oneLine(text.trimmed()).replace('<', "").replace('>', "") + '>';
}

// A line with a dot alone ends the message.
QByteArray stuffed(const QByteArray &message)
{
    QByteArray text = message;
    text.replace("\r\n.", "\r\n..");
    if (text.startsWith('.'))
        text.prepend('.');
    return text.endsWith("\r\n") ? text + '.' : text + "\r\n.";
}

Delivery::Delivery(const Mail &mail, std::function<void(const QString &)> done)
    : QObject(&deliveries()), m_mail(mail), m_done(std::move(done))
{
    connect(&m_socket, &QSslSocket::readyRead, this, [this] {
        const Turn turn;
        hear();
    });
    connect(&m_socket, &QSslSocket::errorOccurred, this, [this] {
        const Turn turn;
        end(m_socket.errorString());
    });
    connect(&m_socket, &QSslSocket::encrypted, this, [this] {
        const Turn turn;
        if (m_step == Encryption)
            say("EHLO [127.0.0.1]", Hello);
    });
}

void Delivery::begin()
{
    m_calls.after(
        kPatience, [this] { end("The mail server does not answer"); }, "patience");
    if (Device::current().network == 0)
        m_calls.after(0, [this] { end("No network"); });
    else if (m_mail.isSecureFirst)
        m_socket.connectToHostEncrypted(m_mail.server, quint16(m_mail.port ? m_mail.port : 465));
    else
        m_socket.connectToHost(m_mail.server, quint16(m_mail.port ? m_mail.port : 587));
}

void Delivery::hear()
{
    while (m_done && m_socket.canReadLine()) {
        const QByteArray line = m_socket.readLine().trimmed();
        m_lines += line.mid(4);
        if (line.size() > 3 && line[3] == '-')
            continue;
        answered(line.first(qMin<qsizetype>(3, line.size())).toInt(), std::exchange(m_lines, {}));
    }
}

void Delivery::answered(int code, const QByteArrayList &lines)
{
    if (code < 200 || code > 399) {
        end(QStringLiteral("%1 %2").arg(code).arg(QString::fromUtf8(lines.join(' '))));
        return;
    }
    switch (m_step) {
    case Greeting:
        say("EHLO [127.0.0.1]", Hello);
        break;
    case Hello:
        if (m_socket.isEncrypted())
            login(lines);
        else if (lines.join('\n').toUpper().split('\n').contains("STARTTLS"))
            say("STARTTLS", Encryption);
        else
            end("The mail server offers no encryption"); // the password must not go out in the clear
        break;
    case Encryption:
        m_socket.readAll(); // what came unencrypted behind the answer may be somebody else's
        m_socket.startClientEncryption();
        break;
    case User:
        say(m_mail.user.toUtf8().toBase64(), Password);
        break;
    case Password:
        say(m_mail.password.toUtf8().toBase64(), Login);
        break;
    case Login:
        say("MAIL FROM:" + address(m_mail.from), Sender);
        break;
    case Sender:
        say("RCPT TO:" + address(m_mail.to), Receiver);
        break;
    case Receiver:
        say("DATA", Data);
        break;
    case Data:
        say(stuffed(m_mail.message), Message);
        break;
    case Message:
        m_socket.write("QUIT\r\n");
        end("");
        break;
    }
}

void Delivery::say(const QByteArray &command, Step next)
{
    m_step = next;
    m_calls.cancel("patience");
    m_calls.after(
        kPatience, [this] { end("The mail server does not answer"); }, "patience");
    m_socket.write(command + "\r\n");
}

void Delivery::login(const QByteArrayList &abilities)
{
    QByteArrayList ways;
    for (const QByteArray &ability : abilities) {
        if (ability.toUpper().startsWith("AUTH"))
            ways += ability.toUpper().mid(5).split(' ');
    }
    if (ways.contains("PLAIN"))
        say("AUTH PLAIN " + (QByteArray(1, '\0') + m_mail.user.toUtf8() + '\0' + m_mail.password.toUtf8()).toBase64(),
            Login);
    else if (ways.contains("LOGIN"))
        say("AUTH LOGIN", User);
    else
        end("The mail server knows no login of ours");
}

void Delivery::end(const QString &error)
{
    if (!m_done)
        return;
    m_calls.cancelAll();
    m_socket.disconnectFromHost(); // once all is written
    deleteLater();
    std::exchange(m_done, nullptr)(error);
}

} // namespace

void Mail::send(const Mail &mail, std::function<void(const QString &error)> done)
{
    (new Delivery(mail, std::move(done)))->begin();
}

} // namespace plat
