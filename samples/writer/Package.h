#pragma once

#include "samples/writer/Form.h"

namespace sample {

// A database of an app, as the package's settings name it.
struct DataSource
{
    enum Kind { SqlServer = 0, MySql = 5, LocalFile = 7 };

    QString database; // for a local file its name in the model folder
    QString moduleKey;
    int kind = LocalFile;
    QString owner = QStringLiteral("main");
    QString department = QStringLiteral("1");
    QString departmentName = QStringLiteral("Main");
};

// An app package: two files of settings, and the archive with forms, menus, scripts, databases and media.
struct Package
{
    QString id; // also the name of the app's folder
    QString name;
    QString version = QStringLiteral("1.0");
    QString startForm;               // without ".QPM"
    DataSource common;               // data source 0; without a database there is none
    QList<DataSource> dataSources;   // 1, 2, ...
    QMap<QString, QString> license;  // further settings by their key
    QMap<QString, QString> project;  // settings by their key, without the prefix that all keys have
    QMap<QString, QByteArray> files; // of the model folder

    void add(const QString &formName, const Form &form) { files[formName + ".QPM"] = form.file(); }
    QByteArray file() const;
};

QByteArray zip(const QMap<QString, QByteArray> &files);

} // namespace sample
