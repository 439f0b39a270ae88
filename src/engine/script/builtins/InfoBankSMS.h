#pragma once

#include <QString>

// Sends text messages through the service of a provider where the app's owner has an account.
//
//     InfoBankSMS client;
//     client.setClientID(id);
//     client.setClientPW(password);
//     client.setFrom("0212345678");
//     client.setTo("01012345678,01087654321");
//     client.setMessage("Your order is ready.");
//     const QString result = client.sendSMSOpenAPI();
class InfoBankSMS
{
public:
    void setClientID(const QString &id) { m_strClientID = id; }
    void setClientPW(const QString &password) { m_strClientPW = password; }
    void setFrom(const QString &number) { m_strFrom = number; }
    void setTo(const QString &numbers) { m_strTo = numbers; } // separated by ","
    void setMessage(const QString &text) { m_strMessage = text; }
    void setFileKey(const QString &key) { m_strFileKey = key; } // of a file to go along, "": none
    void setFilePath(const QString &path) { m_strFilePath = path; }

    // Blocking calls
    QString sendSMSOpenAPI();    // "number:what the provider says" for each receiver; "": nothing was sent
    QString sendUploadMMSFile(); // the key of the file at the path; "": it was not taken

private:
    [[nodiscard]] bool sendAutohorization();
    QString getMessageBody() const;

    QString m_strClientID, m_strClientPW;
    QString m_strFrom, m_strTo, m_strMessage;
    QString m_strFileKey = "";
    QString m_strFilePath;
    QString m_strAuthorization; // what the provider handed out for the next request
};
