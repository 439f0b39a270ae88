#include "launcher/ZorelEngineAppDelegate.h"

#include "foundation/io/FileLib.h"
#include "launcher/VeltraViewController.h"

void ZorelEngineAppDelegate::didFinishLaunching()
{
    FileLib::makeFile(FileLib::getDocumentsDirectory() + "/log.txt"); // without the file nothing is logged there
    m_home = std::make_shared<VeltraViewController>();
    plat::Controller::setRoot(m_home);
    m_calls.hear("openAddress",
                 [this](const QVariantMap &data) { m_home->applicationOpenURL(data.value("address").toString()); });
}
