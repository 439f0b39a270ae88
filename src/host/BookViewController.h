#pragma once

#include "book/BookHost.h"
#include "book/FolbryPageViewController.h"
#include "engine/roles/FormOpener.h"
#include "platform/screen/Keys.h"

class AppViewController;
class CObjectX;
class FolbryPageManager;
class FrameAttrib;
class ModelViewController;

// Holds an open book together: its settings, frame, fonts and page manager. They all end with this screen.
class BookViewController : public FolbryPageViewController, public plat::BackKeyTaker, private BookHost
{
public:
    // Both answer the first page; nullptr after a message.
    static ModelViewController *openInstalled(AppViewController &host);
    // The package is a file of the form app that `request` comes from.
    static ModelViewController *openBookModelView(const QString &package, const FormRequest &request, int page,
                                                  plat::Controller *from);

    BookViewController(FormRequest request, const QString &folder, AppViewController *host);
    ~BookViewController() override;

    FolbryPageManager &pageManager() const { return *m_pPageManager; }
    const std::shared_ptr<FrameAttrib> &frame() const { return m_pFrame; }
    ModelViewController *currentForm() const;
    void close(); // the form of its present page has closed
    void backKeyPressed() override;

private:
    std::shared_ptr<AppSetting> getAppSetting() const override { return m_request.appSetting; }
    std::shared_ptr<BookPage> makePage(int page) override;

    ModelViewController *open(int page, plat::Controller *from, bool animated);
    void loadFolbryAttribute();
    void readBookFile(const QString &name, CObjectX &record) const;
    void loadFolbrySubsetFont();
    void unLoadFolbrySubsetFont();
    void recordClose();
    AppViewController *host() const;

    FormRequest m_request; // for each page
    QString m_strFolder;
    std::weak_ptr<plat::Controller> m_host;
    std::shared_ptr<AppSetting> m_pFormApp; // the app that has opened the book; nullptr: the book is an app of its own
    std::shared_ptr<FrameAttrib> m_pFrame;
    QList<int> m_fonts;
    bool m_bOpen = false;
    std::unique_ptr<FolbryPageManager> m_pPageManager;
    plat::Calls m_calls;
};
