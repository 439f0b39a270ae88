#pragma once

#include "engine/app/AppHost.h"
#include "engine/app/AppSetting.h"
#include "platform/screen/Controller.h"

// The screen of an app that is open, for tests that need nothing else of its host.
class OpenApp : public plat::Controller, public AppHost
{
public:
    explicit OpenApp(std::shared_ptr<AppSetting> setting) : m_pSetting(std::move(setting)) {}

    AppSetting *getAppSetting() const override { return m_pSetting.get(); }
    void createTopModelView(const QString &) override {}
    bool login(const QString &, const QString &) override { return false; }
    void exitApp() override {}

private:
    std::shared_ptr<AppSetting> m_pSetting;
};
