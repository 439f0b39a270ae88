#include "launcher/VeltraLibraryView.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/dialogs/VxAlertView.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/scroll/Table.h"

namespace {

constexpr double appHeight = 64;
constexpr double margin = 16;

// The app's name: never empty, and short enough to leave room for a question below it.
QString nameOf(const AppSetting &app)
{
    static constexpr int mostLetters = 80;
    return (app.appName().isEmpty() ? app.appId() : app.appName()).left(mostLetters).simplified();
}

} // namespace

// A name, the version below it, and the button that removes the app.
class VeltraLibraryView::AppCell : public plat::Cell
{
public:
    AppCell() : Cell("app")
    {
        name->setFont(plat::systemFont(17));
        version->setFont(plat::systemFont(13));
        version->setColour(Qt::gray);
        remove->label().setFont(plat::systemFont(15));
        remove->setTitleColour(QColor(220, 60, 50));
        remove->setAlign(Qt::AlignRight | Qt::AlignVCenter);
    }

    void layout() override
    {
        Cell::layout();
        static constexpr double buttonWidth = 72;
        const double right = bounds().width() - buttonWidth - margin;
        name->setFrame({margin, 10, right - margin, 24});
        version->setFrame({margin, 34, right - margin, 20});
        remove->setFrame({right, 10, buttonWidth, appHeight - 20});
    }

    plat::Label *name = content->add<plat::Label>();
    plat::Label *version = content->add<plat::Label>();
    plat::Button *remove = content->add<plat::Button>(QRectF(), plat::Bundle::text("Remove"));
};

VeltraLibraryView::VeltraLibraryView(const QRectF &frame, VeltraViewController &home)
    : VeltraToolbarView(frame), m_home(home)
{
    setToolbarTitle(plat::Bundle::text("Library"));
    m_backButton->setHidden(true);

    plat::View *buttons = getAppBookButtonView();
    buttons->setFrame(buttons->frame().translated(margin / 2, m_nYPos + 7));
    insert(buttons);
    m_nYPos += appHeight - 20;
    addLine(*this, m_nYPos, 1);
    ++m_nYPos;

    const QRectF rest(0, m_nYPos, frame.width(), frame.height() - m_nYPos);
    m_pTable = add<plat::Table>(rest);
    m_pTable->lines = true;
    m_pTable->setOwner(this);
    m_pEmpty = add<plat::Label>(QRectF(0, m_nYPos, frame.width(), 160));
    m_pEmpty->setAlign(Qt::AlignCenter);
    m_pEmpty->setColour(Qt::gray);
    m_pEmpty->setFont(plat::systemFont(15));
    onAppBookButtonClick(*static_cast<plat::Button *>(buttons->tagged(AppTag)));
}

void VeltraLibraryView::onAppBookButtonClick(plat::Button &button)
{
    VeltraToolbarView::onAppBookButtonClick(button);
    m_bBooks = button.tag == BookTag;
    readList();
}

void VeltraLibraryView::showListWith(const QString &appId)
{
    const auto books = AppManager().getInstalledBookList();
    const bool isBook = std::ranges::any_of(books, [&](const auto &book) { return book->appId() == appId; });
    onAppBookButtonClick(*static_cast<plat::Button *>(tagged(AppBookTag)->tagged(isBook ? BookTag : AppTag)));
}

void VeltraLibraryView::readList()
{
    m_list = m_bBooks ? AppManager().getInstalledBookList() : AppManager().getInstalledAppList();
    m_pEmpty->setText(!m_list.empty() ? QString() : plat::Bundle::text(m_bBooks ? "No books" : "No apps"));
    m_pTable->reload();
}

double VeltraLibraryView::rowHeight(plat::Table &, int)
{
    return appHeight;
}

plat::Cell *VeltraLibraryView::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<AppCell *>(table.used("app"));
    if (!cell)
        cell = new AppCell;
    const std::shared_ptr<AppSetting> &app = m_list[size_t(row)];
    cell->name->setText(nameOf(*app));
    cell->version->setText(app->version());
    cell->remove->onTap = [this, app](plat::Button &) { askToRemove(*app); };
    return cell;
}

void VeltraLibraryView::rowTapped(plat::Table &, int row)
{
    if (!m_home.runApp(m_list[size_t(row)]->appId()))
        VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Fail to Install"), plat::Bundle::text("OK"));
}

void VeltraLibraryView::askToRemove(const AppSetting &app)
{
    plat::Alert alert{.title = nameOf(app),
                      .text = plat::Bundle::text("Remove this app and its data?"),
                      .buttons = {plat::Bundle::text("No"), plat::Bundle::text("Yes")}};
    alert.answered = [self = QPointer<VeltraLibraryView>(this), id = app.appId()](int button, const QString &) {
        if (button != 1 || !self)
            return;
        self->m_home.removeApp(id);
        self->readList();
    };
    plat::show(alert);
}
