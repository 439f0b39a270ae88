#pragma once

#include <QSslConfiguration>
#include <QSslKey>
#include <QSslSocket>
#include <QTcpServer>

// A server that takes letters of one user. It keeps the commands that it heard.
class MailServer : public QTcpServer
{
public:
    bool isSecureFirst = true;
    QByteArray abilities = "AUTH PLAIN LOGIN";
    QByteArrayList heard;
    QByteArrayList letters;

    MailServer()
    {
        if (!listen(QHostAddress::LocalHost))
            qFatal("The server has no port");
    }

    // Until the test ends, the phone believes who this server is.
    struct Trust
    {
        Trust()
        {
            QSslConfiguration trust = usual;
            trust.setCaCertificates({QSslCertificate(key)});
            QSslConfiguration::setDefaultConfiguration(trust);
        }
        ~Trust() { QSslConfiguration::setDefaultConfiguration(usual); }
        const QSslConfiguration usual = QSslConfiguration::defaultConfiguration();
    };

private:
    void incomingConnection(qintptr handle) override
    {
        auto *socket = new QSslSocket(this);
        socket->setSocketDescriptor(handle);
        socket->setLocalCertificate(QSslCertificate(key));
        socket->setPrivateKey(QSslKey(key, QSsl::Ec));
        connect(socket, &QSslSocket::readyRead, this, [=, this] { hear(*socket); });
        const auto greet = [=] { socket->write("220-Hello\r\n220 there\r\n"); };
        if (isSecureFirst) {
            connect(socket, &QSslSocket::encrypted, this, greet);
            socket->startServerEncryption();
        } else {
            greet();
        }
    }

    void hear(QSslSocket &socket)
    {
        while (socket.canReadLine()) {
            const QByteArray line = socket.readLine().chopped(2);
            if (m_arriving.contains(&socket)) {
                if (line != ".") {
                    m_arriving[&socket] += line + '\n';
                    continue;
                }
                letters += m_arriving.take(&socket);
                socket.write("250 Taken\r\n");
                continue;
            }
            heard += line;
            if (line.startsWith("EHLO")) {
                socket.write("250-Test\r\n250-" + abilities + "\r\n250 8BITMIME\r\n");
            } else if (line == "STARTTLS") {
                socket.write("220 Go on\r\n250 Forged\r\n");
                socket.flush();
                socket.startServerEncryption();
            } else if (line.startsWith("AUTH LOGIN") || line == QByteArray("kim").toBase64()) {
                socket.write("334 more\r\n");
            } else if (line == "AUTH PLAIN " + QByteArray("\0kim\0pw", 7).toBase64() ||
                       line == QByteArray("pw").toBase64()) {
                socket.write("235 Welcome\r\n");
            } else if (line.startsWith("MAIL") || line.startsWith("RCPT")) {
                socket.write("250 Fine\r\n");
            } else if (line == "DATA") {
                m_arriving[&socket] = "";
                socket.write("354 Go on\r\n");
            } else {
                socket.write("535 Who are you?\r\n");
            }
        }
    }

public:
    // The certificate of 127.0.0.1, which it signed itself, and the key to that
    static constexpr const char *key = "-----BEGIN CERTIFICATE-----\n"
                                       "MIIBQDCB56ADAgECAgEBMAoGCCqGSM49BAMCMBYxFDASBgNVBAMMC3Rlc3Qgc2Vy\n"
                                       "dmVyMCAXDTAwMDEwMTAwMDAwMFoYDzIyMDAwMTAxMDAwMDAwWjAWMRQwEgYDVQQD\n"
                                       "DAt0ZXN0IHNlcnZlcjBZMBMGByqGSM49AgEGCCqGSM49AwEHA0IABK+dLnkwemKx\n"
                                       "SCJKrz+0tdeNB6yNKowAChR/rtaR353LkfD6sy1z939qJ3pyzm7HgfAALvKCikC0\n"
                                       "42qq3WxIokqjJDAiMA8GA1UdEwEB/wQFMAMBAf8wDwYDVR0RBAgwBocEfwAAATAK\n"
                                       "BggqhkjOPQQDAgNIADBFAiAX79KPfME4AQOWZ98C+2rGO2A9zEnHIwkqpg9VX9pm\n"
                                       "XgIhAP8+X3oQE/48wwopgGs0UJWyn3d6pL3ywAD51YpCtP79\n"
                                       "-----END CERTIFICATE-----\n"
                                       "-----BEGIN PRIVATE KEY-----\n"
                                       "MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQgAtUoANzgCovhPvBl\n"
                                       "2HtpKx0SyxE+OXM8qspzKPODYA2hRANCAASvnS55MHpisUgiSq8/tLXXjQesjSqM\n"
                                       "AAoUf67Wkd+dy5Hw+rMtc/d/aid6cs5ux4HwAC7ygopAtONqqt1sSKJK\n"
                                       "-----END PRIVATE KEY-----\n";

private:
    QHash<QSslSocket *, QByteArray> m_arriving; // what has come of letters
};
