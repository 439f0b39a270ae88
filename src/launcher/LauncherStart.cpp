#include "launcher/LauncherStart.h"

#include "book/EBookSettingViewController.h"
#include "engine/roles/FileChooser.h"
#include "foundation/device/SystemLib.h"
#include "launcher/AppFileManagementView.h"
#include "launcher/LauncherParts.h"
#include "platform/core/Device.h"

namespace {

class FileListChooser : public FileChooser
{
public:
    void choose(const FileRequest &request) override
    {
        QRectF place = request.parent->bounds();
        place.setTop(plat::Device::current().landscape ? 0 : SystemLib::statusBarHeight());
        auto *list = request.parent->add<AppFileManagementView>(place);
        list->setToolbarTitle(request.title);
        list->setFileFilter(request.filter);
        list->selectFilePath = request.picked;
        list->makeFileList(request.folder);
    }
};

} // namespace

void startLauncher()
{
    static FileListChooser chooser;
    FileChooser::setSharedInstance(&chooser);
    LauncherParts::instance().makeBookSettings = [] { return std::make_shared<EBookSettingViewController>(); };
}
