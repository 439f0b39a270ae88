#include "host/HostStart.h"

#include "engine/document/FormOpener.h"
#include "host/AppViewController.h"
#include "host/ModelViewController.h"

namespace {

class ScreenOpener : public FormOpener
{
public:
    FormController *openModel(const FormRequest &request) override { return ModelViewController::openModel(request); }
};

} // namespace

void startHost()
{
    static ScreenOpener opener;
    FormOpener::setSharedInstance(&opener);
    AppHost::setMaker([](const std::shared_ptr<AppSetting> &appSetting) -> std::unique_ptr<AppHost> {
        return std::make_unique<AppViewController>(appSetting);
    });
}
