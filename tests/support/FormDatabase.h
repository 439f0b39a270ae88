#pragma once

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/SqliteLib.h"
#include "support/AppServer.h"

#include <optional>

// The database of a form in a test: a file of this device, or one behind an app server. It starts empty.
class FormDatabase
{
public:
    enum Place { File, Json, Xml };

    FormDatabase(AppSetting &setting, int place, int dbKind = DataSourceInfo::MySql) // the dialect of a server
    {
        if (place != File) {
            server.emplace(dbKind);
            server->serve(setting, place == Json ? AppServer::Json : AppServer::Xml);
            return;
        }
        const auto source = std::make_shared<DataSourceInfo>("", "", "t.db", "T", "", DataSourceInfo::Sqlite, 0);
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

    std::optional<AppServer> server; // none for a file

private:
    QString path() const { return m_folder.filePath("t.db"); }

    QTemporaryDir m_folder;
};
