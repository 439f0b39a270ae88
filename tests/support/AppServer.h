#pragma once

#include "support/TestServer.h"

#include <QTemporaryDir>

#include <atomic>

class AppSetting;
class DataSourceInfo;
struct sqlite3;

// The server of an app in a test: a database that answers JSON and XML queries. Underneath lies a SQLite file, whose
// SQL it understands, and what the other dialects need most often.
//
//     AppServer server;
//     server.run("CREATE TABLE CUSTOMER (ID TEXT PRIMARY KEY, NAME TEXT, PHOTO BLOB)");
//     DataSourceInfo *source = server.serve(*form.appSetting, AppServer::Json);
//     ... the form saves a record ...
//     QCOMPARE(server.value("SELECT NAME FROM CUSTOMER"), "Kim");
//
// Other services of an app server are functions like those of every TestServer.
class AppServer : public TestServer
{
public:
    enum Protocol { Json, Xml };
    // A DataSourceInfo::DbKind: the dialect in which statements come.
    explicit AppServer(int dbKind = 0);
    ~AppServer() override;

    // Makes it the server of an app, with the data source of that index: database "shop", owner "dbo", key "SHOP".
    DataSourceInfo *serve(AppSetting &setting, Protocol protocol, int dbIndex = 0);

    // These look at the file from outside: they don't see what an open transaction has done.
    void run(const QString &sql);
    QString value(const QString &sql);
    QStringList column(const QString &sql); // the first one

    QStringList statements() const; // that came, in their own dialect

    void setBlockSize(int rows) { m_nBlockSize = rows; }                  // of a cursor without size
    void setKeyPrefix(const QString &prefix) { m_strKeyPrefix = prefix; } // of the keys that it gives in JSON
    void failNext(const QString &reason);                                 // the next request only
    void dieNext(int requests = 1);                                       // when it has done that many more
    enum Trouble { Refuses, BreaksOff, LosesAnswer }; // not done, and why; not done; done, without an answer
    void breakRequest(Trouble trouble, int after);    // that many others; a negative number: none
    void endSession(bool ended = true) { m_bSessionEnded = ended; }
    void die(); // together with the open transaction

private:
    struct Result;
    struct Cursor
    {
        QString sql;
        int begin = 0; // of the next block
    };

    Reply served(const Request &request, Reply (AppServer::*answer)(const Request &));
    Reply answerJson(const Request &request);
    Reply answerXml(const Request &request);
    Reply answerUpload(const Request &request);
    QString trouble();                    // what the next request fails with; null: nothing
    QString control(const QString &step); // the error, null: none
    Result query(const QString &sql, const QList<QByteArray> &files = {});
    Result insert(const QString &sql, const QString &prefix, const QString &number, const QList<QByteArray> &files);
    QString translated(const QString &sql) const;
    void open();

    const int m_nDbKind;
    QTemporaryDir m_folder;
    QString m_strPath;
    sqlite3 *m_db = nullptr; // all that follows belongs to the server's thread
    QMap<QString, Cursor> m_cursors;
    mutable std::mutex m_mutex;
    QStringList m_statements;
    QString m_strReason;
    std::atomic<int> m_nBlockSize = 20;
    QString m_strKeyPrefix;
    std::atomic<int> m_nDiesAfter = 0;    // requests; 0: never
    std::atomic<int> m_nBreaksAfter = -1; // requests; negative: never
    std::atomic<Trouble> m_trouble = Refuses;
    std::atomic<bool> m_bSessionEnded = false;
};
