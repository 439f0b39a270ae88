#pragma once

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/SqliteLib.h"
#include "support/AppServer.h"

#include <QTest>
#include <optional>

// The database of forms in a test: a file of this device, or one behind an app server. It starts empty.
class FormDatabase
{
public:
    enum Place { File, Json, Xml };

    explicit FormDatabase(int place, int dbKind = DataSourceInfo::MySql) : m_nPlace(place) // the dialect of a server
    {
        if (place != File)
            server.emplace(dbKind);
    }
    FormDatabase(AppSetting &setting, int place, int dbKind = DataSourceInfo::MySql) : FormDatabase(place, dbKind)
    {
        serve(setting);
    }

    void serve(AppSetting &setting) // as its data source 0
    {
        if (server) {
            server->serve(setting, m_nPlace == Json ? AppServer::Json : AppServer::Xml);
            return;
        }
        const auto source = std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path());
        setting.setDataSourceInfo(0, source);
    }

    void run(const QString &sql)
    {
        SqliteLib file;
        if (server)
            server->run(sql);
        else if (!file.open(path()) || !file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }
    QString value(const QString &sql)
    {
        SqliteLib file;
        return server ? server->value(sql) : file.open(path()) ? file.openScalar(sql) : "no file";
    }
    QString path() const { return m_folder.filePath("shop.db"); } // of the file

    std::optional<AppServer> server; // none for a file

private:
    int m_nPlace;
    QTemporaryDir m_folder;
};

// The rows of a test that runs with each server, or with a file as well.
inline void addServers()
{
    QTest::addColumn<int>("place");
    QTest::newRow("a server that speaks JSON") << int(FormDatabase::Json);
    QTest::newRow("a server that speaks XML") << int(FormDatabase::Xml);
}

inline void addPlaces()
{
    addServers();
    QTest::newRow("a file of this device") << int(FormDatabase::File);
}
