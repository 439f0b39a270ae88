#pragma once

#include "ScriptForm.h"
#include "engine/app/AppManager.h"
#include "platform/io/Net.h"
#include "support/Bench.h"
#include "support/OpenApp.h"

#include <QDir>
#include <QFile>

// A phone with the app "shop", whose scripts use files and what else the phone has.
struct ScriptBench
{
    explicit ScriptBench(const plat::Device &device = {}) : bench(device)
    {
        setting->setAppId("shop");
        QDir().mkpath(model());
        plat::Controller::setRoot(std::make_shared<OpenApp>(setting));
    }
    ~ScriptBench() { plat::Controller::setRoot(nullptr); }

    static QString model() { return AppManager::getAppsPath() + "/shop/assets/model_archive"; }
    static void write(const QString &path, const QByteArray &bytes)
    {
        QDir().mkpath(QFileInfo(path).path());
        QFile file(path);
        if (!file.open(QFile::WriteOnly) || file.write(bytes) != bytes.size())
            qFatal("%s cannot be written", qPrintable(path));
    }
    static QByteArray read(const QString &path) // null: there is no such file
    {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? "" + file.readAll() : QByteArray();
    }
    static QStringList calls() // what the phone was asked for
    {
        return QString::fromUtf8(read(plat::Device::folder() + "/calls.txt")).split('\n', Qt::SkipEmptyParts);
    }

    std::unique_ptr<ScriptForm> form(const QString &text) const
    {
        auto form = std::make_unique<ScriptForm>(text);
        form->setAppSetting(setting);
        return form;
    }
    // "=" and the result as text; "" when the call fails, since the expression has no value then.
    QString valueOf(const QString &expression) const
    {
        return form("function test() { return \"=\" & " + expression + "; }")->call("test");
    }

    plat::Bench bench;
    plat::Net::AppScope app{"shop"};
    std::shared_ptr<AppSetting> setting = std::make_shared<AppSetting>();
};
