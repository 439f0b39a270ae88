#include "host/BookViewController.h"

#include "book/FolbryPageManager.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/FolbryPath.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/UnzipAPK.h"
#include "foundation/io/VxLog.h"
#include "host/AppViewController.h"
#include "host/BookPageController.h"
#include "platform/drawing/Drawing.h"

#include <QDir>
#include <QFileInfo>
#include <QUrl>

namespace {

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    return !path.isEmpty() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

} // namespace

ModelViewController *BookViewController::openInstalled(AppViewController &host)
{
    const FormRequest request{.model = {}, .appSetting = host.sharedSetting()};
    const QString folder = FolbryPath::getRootPath(request.appSetting->appId());
    return std::make_shared<BookViewController>(request, folder, &host)->open(1, &host, true);
}

ModelViewController *BookViewController::openBookModelView(const QString &package, const FormRequest &request, int page,
                                                           plat::Controller *from)
{
    const QString stored = QFileInfo(package).completeBaseName(); // packages are unpacked under escaped names
    const QString name = QUrl::fromPercentEncoding(stored.toUtf8());
    const QString folder = FileLib::inside(AppManager::getModelRootPath(request.appSetting->appId()), stored);
    if (!FileLib::isPlainName(name) || folder.isEmpty() || !UnzipAPK::unzip(package, folder)) {
        ModelViewController::tellNoForm(name + ".QEB");
        return nullptr;
    }
    const FormRequest forPages{
        .model = {}, .appSetting = request.appSetting->copyForBook(name), .refAtomList = request.refAtomList};
    const auto book = std::make_shared<BookViewController>(forPages, folder, AppViewController::hostOf(from));
    book->m_pFormApp = request.appSetting;
    return book->open(qBound(1, page, FolbryPageManager::mostPages), from, false);
}

BookViewController::BookViewController(FormRequest request, const QString &folder, AppViewController *host)
    : m_request(std::move(request)),
      m_strFolder(folder),
      m_pFrame(std::make_shared<FrameAttrib>()),
      m_pPageManager(std::make_unique<FolbryPageManager>(static_cast<BookHost &>(*this), *this))
{
    if (host)
        m_host = host->weak_from_this();
}

BookViewController::~BookViewController()
{
    recordClose();
    m_pPageManager.reset();
    unLoadFolbrySubsetFont();
}

ModelViewController *BookViewController::currentForm() const
{
    return dynamic_cast<ModelViewController *>(shownPage());
}

void BookViewController::close()
{
    m_pPageManager->stopTurning();
    recordClose();
    m_calls.cancelAll();
    m_calls.after(ModelViewController::closingTime, [this] {
        if (host() && presenter() == host()) // nothing else of the app is open
            host()->exitApp();
        else if (presenter())
            presenter()->dismiss(true);
    });
}

void BookViewController::backKeyPressed()
{
    if (ModelViewController *form = currentForm())
        form->backKeyPressed();
}

std::shared_ptr<BookPage> BookViewController::makePage(int page)
{
    FormRequest request = m_request;
    request.model = QStringLiteral("page%1.QEBP").arg(page);
    return std::make_shared<BookPageController>(request, m_strFolder + "/Pages/" + request.model, host(), *this, page);
}

ModelViewController *BookViewController::open(int page, plat::Controller *from, bool animated)
{
    loadFolbrySubsetFont();
    loadFolbryAttribute();
    if (!m_pPageManager->openAt(page))
        return nullptr;
    m_bOpen = true;
    BookmarkManager *history = m_request.appSetting->bookmarkManager();
    history->OpenModelHistory(m_request.appSetting->appName(), page);
    history->OpenPageHistory(m_request.appSetting->appName(), page);
    if (from)
        from->present(shared_from_this(), animated);
    else
        setRoot(shared_from_this());
    return currentForm();
}

void BookViewController::loadFolbryAttribute()
{
    static constexpr int withoutSwipes = 1;
    readBookFile("EBookManager.QEB.properties", *m_pPageManager);
    m_pPageManager->getPageMaster(m_request.appSetting->appId());
    readBookFile("EBookFrame.QEB.properties", *m_pFrame);
    if (const auto master = m_pPageManager->pageMasterInfo()) {
        master->setFrameAttrib(m_pFrame);
        master->initDocQueryMgr();
    }
    delegate = m_pPageManager.get();
    if (m_pFrame->uiFormAnimation() % 2048 != withoutSwipes)
        dataSource = m_pPageManager.get();
}

// Without the file the record stays as it is.
void BookViewController::readBookFile(const QString &name, CObjectX &record) const
{
    QByteArray bytes = contentOf(m_strFolder + '/' + name);
    if (bytes.isEmpty()) {
        VxLog::info("data is Null");
        const AppSetting &setting = *m_request.appSetting;
        bytes = contentOf(FolbryPath::getPath(setting.appId(), setting.appName() + '/' + name));
    }
    if (bytes.isEmpty())
        return;
    CArchiveX archive(bytes);
    archive.serializeVersionMap();
    record.serialize(archive);
}

void BookViewController::loadFolbrySubsetFont()
{
    const AppSetting &setting = *m_request.appSetting;
    const QString folder = m_pFormApp ? FolbryPath::getFontsPathQPM(setting.appId(), setting.appName())
                                      : FolbryPath::getFontsPath(setting.appId());
    if (folder.isEmpty())
        return;
    QStringList files;
    for (const QFileInfo &file : QDir(folder).entryInfoList({"*.ttf*"}, QDir::Files))
        files << file.filePath();
    m_fonts += plat::addFonts(files);
    if (m_fonts.size() < files.size())
        VxLog::error("Some fonts of a book cannot be used: " + folder);
}

void BookViewController::unLoadFolbrySubsetFont()
{
    for (const int font : std::exchange(m_fonts, {}))
        plat::removeFont(font);
}

void BookViewController::recordClose()
{
    if (!std::exchange(m_bOpen, false))
        return;
    BookmarkManager *history = m_request.appSetting->bookmarkManager();
    history->ClosePageHistory(m_request.appSetting->appName(), m_pPageManager->currentPage());
    history->CloseModelHistory(m_request.appSetting->appName());
    if (m_pFormApp)
        m_pFormApp->bookmarkManager()->takeHistory(*history);
}

AppViewController *BookViewController::host() const
{
    return dynamic_cast<AppViewController *>(m_host.lock().get());
}
