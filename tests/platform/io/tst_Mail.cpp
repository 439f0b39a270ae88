/*
 * Sends letters with Mail::send() to a MailServer on this machine and checks both sides: the
 * answers given to the callback and the commands the server heard. letter() runs once for each row
 * of letter_data(). passwordStaysSecret() covers connections on which the login must not begin.
 * Answers are collected in a list and read after bench.settle().
 */
#include "platform/io/Mail.h"
#include "support/Bench.h"
#include "support/MailServer.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Mail;

// Letters to a mail server.
class tst_Mail : public QObject
{
    Q_OBJECT

private slots:
    void letter_data();
    void letter();
    void passwordStaysSecret();
};

void tst_Mail::letter_data()
{
    QTest::addColumn<bool>("isSecureFirst");
    QTest::addColumn<QByteArray>("abilities");
    QTest::addColumn<QString>("password");
    QTest::addColumn<QString>("error");
    QTest::newRow("encrypted") << true << QByteArray("AUTH PLAIN LOGIN") << "pw"
                               << "";
    QTest::newRow("another login") << true << QByteArray("AUTH LOGIN") << "pw"
                                   << "";
    // Abilities are listed one to a line, so this text brings the start of its own second line,
    // 250-AUTH.
    QTest::newRow("encrypted on demand") << false << QByteArray("STARTTLS\r\n250-AUTH PLAIN") << "pw"
                                         << "";
    QTest::newRow("wrong password") << true << QByteArray("AUTH PLAIN") << "x"
                                    << "535 Who are you?";
}

void tst_Mail::letter()
{
    QFETCH(bool, isSecureFirst);
    QFETCH(QByteArray, abilities);
    QFETCH(QString, password);
    QFETCH(QString, error);
    plat::Bench bench;
    MailServer server;
    // passwordStaysSecret() makes no such object, and there the encrypted connection fails.
    const MailServer::Trust trust;
    server.isSecureFirst = isSecureFirst;
    server.abilities = abilities;
    QStringList answers;
    // The recipient hides a second RCPT command behind a line break. Two lines of the message
    // start with a dot, which SMTP wants doubled, because a lone dot ends the letter.
    Mail::send({.server = "127.0.0.1",
                .port = server.serverPort(),
                .isSecureFirst = isSecureFirst,
                .user = "kim",
                .password = password,
                .from = "kim@example.com",
                .to = "lee@example.com\r\nRCPT TO:<all@example.com>",
                .message = "Subject: Hi\r\n\r\n.\r\n..a\r\nend"},
               [&](const QString &answer) { answers += answer; });
    bench.settle();
    // Exactly one answer is expected, and an empty one means success.
    QCOMPARE(answers, QStringList(error));
    // The server keeps the doubled dots, so . is found as .. and ..a as ...a.
    if (error.isEmpty())
        QCOMPARE(server.letters, QByteArrayList{"Subject: Hi\n\n..\n...a\nend\n"});
    // A refused login ends the talk before the letter.
    QCOMPARE(server.heard.count("DATA"), error.isEmpty() ? 1 : 0);
    QCOMPARE(server.heard.count("RCPT TO:<all@example.com>"), 0);
}

void tst_Mail::passwordStaysSecret()
{
    plat::Bench bench;
    MailServer server;
    server.isSecureFirst = false;
    QStringList answers;
    const auto send = [&](bool isSecureFirst) {
        Mail::send({.server = "127.0.0.1",
                    .port = server.serverPort(),
                    .isSecureFirst = isSecureFirst,
                    .user = "kim",
                    .password = "pw"},
                   [&](const QString &answer) { answers += answer; });
        bench.settle();
    };
    send(false); // the server cannot encrypt
    QCOMPARE(answers, QStringList("The mail server offers no encryption"));
    server.isSecureFirst = true;
    send(true); // nobody knows the server
    QCOMPARE(answers.size(), 2);
    QVERIFY(!answers[1].isEmpty());
    // The first try stopped after the greeting and the second got no command through, so no login
    // was heard.
    QCOMPARE(server.heard, QByteArrayList{"EHLO [127.0.0.1]"});
}

static const TestCase s_case = testCase<tst_Mail>();
#include "tst_Mail.moc"
