#include "host/HostStart.h"

#include "engine/roles/FormOpener.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionType.h"
#include "host/AppViewController.h"
#include "host/ChartViewController.h"
#include "host/MapViewController.h"
#include "host/ModelViewController.h"
#include "host/ScreenParts.h"
#include "host/WebViewController.h"

namespace {

class ScreenOpener : public FormOpener
{
public:
    FormController *openModel(const FormRequest &request) override { return ModelViewController::openModel(request); }
    void openMap(const QString &address, plat::Controller &from) override
    {
        if (!ScreenParts::instance().drawMap)
            return;
        const auto screen = std::make_shared<MapViewController>();
        screen->setAddress(address);
        from.present(screen, true);
    }
    void openPage(const QString &address, plat::Controller &from) override
    {
        const auto screen = std::make_shared<WebViewController>();
        screen->setUrlString(address);
        from.present(screen, true);
    }
};

} // namespace

void startHost()
{
    static ScreenOpener opener;
    FormOpener::setSharedInstance(&opener);
    Action::setJob(ActionType::ChartScreen, ChartViewController::open);
    AppHost::setMaker([](const std::shared_ptr<AppSetting> &appSetting) -> std::unique_ptr<AppHost> {
        auto host = std::make_unique<AppViewController>(appSetting);
        host->setIsServerChanged();
        return host;
    });
}
