#pragma once

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/io/SqliteLib.h"
#include "support/TestForm.h"

#include <QTemporaryDir>

// What somebody may type, and no statement may take for a part of itself. At most 20 letters each.
inline QStringList hostileTexts()
{
    const QStringList quotes{"O'Neil",        "' OR '1'='1", "x' OR 1=1 --", "'; DELETE FROM T; --",
                             "a;b",           "a\\",         R"(\' OR 1=1)", "\"",
                             "\" OR \"\"=\"", "a`b",         "[x",           "a]b"};
    const QStringList words{"a ORDER BY b", "a GROUP BY b", "a LIMIT 1", "a OR b", "a AND b", "-- x", "/* x", "*/"};
    const QStringList placeholders{"#NAME", "?NAME?", "?", "#VALUE", "#부질의(Q)", "@NAME_New", "12:30", "%2"};
    const QStringList turned{"[SYSDATE]", "_OWNER_", "ⓐK", "T.K", "[<7>]", "a[<", ">]b", sealed("'") + " OR 1=1"};
    const QStringList noTexts{"NULL", "<null>", "007", "-1", "1e5", "1 OR 1=1", "100%", "_"};
    return quotes + words + placeholders + turned + noTexts;
}

// A file of the device that becomes the first database of a form, and whose table holds all these texts.
class HostileFile
{
public:
    // `insert` takes a text and its number, which counts from 1.
    HostileFile(const TestForm &form, const QString &table, const QString &insert)
    {
        const QString path = m_folder.filePath("t.db");
        bool isDone = m_file.open(path) && m_file.execute(table) && m_file.execute("BEGIN");
        int number = 0;
        for (const QString &text : hostileTexts())
            isDone = isDone && m_file.execute(insert, {text, ++number});
        if (!isDone || !m_file.execute("COMMIT"))
            qFatal("%s: %s", qPrintable(table), qPrintable(insert));
        const auto source = std::make_shared<DataSourceInfo>("", "", "t.db", "T", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path);
        form.appSetting->setDataSourceInfo(0, source);
        form.document->initDbIndexToKeyArray();
    }

    bool run(const QString &sql) { return m_file.execute(sql); }
    // What a search must find. Here the text does not stand in the statement.
    QString found(const QString &column, const QString &condition, const QString &text)
    {
        const auto rows = m_file.openDataTable("SELECT " + column + " FROM T WHERE " + condition, {text});
        return rows ? rows->getColumn(0).join(u',') : "failed";
    }

private:
    QTemporaryDir m_folder;
    SqliteLib m_file;
};
