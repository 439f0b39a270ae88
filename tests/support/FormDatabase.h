#pragma once

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/SqliteLib.h"
#include "support/AppServer.h"

#include <QTest>

// The database of a form in a test: a file of this device, or one behind an app server. It starts empty.
class FormDatabase
{
public:
    enum Place { File, Json, Xml };

    explicit FormDatabase(int place, int dbKind = DataSourceInfo::MySql) // the dialect of a server
        : server(dbKind), m_nPlace(place)
    {}

    void serve(AppSetting &setting)
    {
        if (m_nPlace != File) {
            server.serve(setting, m_nPlace == Json ? AppServer::Json : AppServer::Xml);
            return;
        }
        const auto source = std::make_shared<DataSourceInfo>("", "", "t.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path());
        setting.setDataSourceInfo(0, source);
    }

    void run(const QString &sql)
    {
        SqliteLib file;
        if (m_nPlace != File)
            server.run(sql);
        else if (!file.open(path()) || !file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }
    QString value(const QString &sql)
    {
        SqliteLib file;
        return m_nPlace != File ? server.value(sql) : file.open(path()) ? file.openScalar(sql) : "no file";
    }
    QString path() const { return m_folder.filePath("t.db"); } // of the file

    AppServer server; // idle beside a file

private:
    const int m_nPlace;
    QTemporaryDir m_folder;
};

// The rows of a test that runs with each of them.
inline void addPlaces()
{
    QTest::addColumn<int>("place");
    QTest::newRow("a file") << int(FormDatabase::File);
    QTest::newRow("a JSON server") << int(FormDatabase::Json);
    QTest::newRow("an XML server") << int(FormDatabase::Xml);
}
