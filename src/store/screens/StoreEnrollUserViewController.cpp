/*
 * Lays out two form pages side by side in one wide view and shows either by moving that view
 * sideways. A field writes its text to m_entries when its edit ends, a list when a row is chosen.
 * The e-mail check, the step to the second page and the enrolment therefore end any edit first, so
 * that they work on what the screen shows. The check and the enrolment have separate loads, and
 * each ignores a tap while its own is running.
 */
#include "store/screens/StoreEnrollUserViewController.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "store/market/StoreBusinessType.h"
#include "store/market/StoreJob.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreComboDialog.h"

namespace {

// Beside a row of 30 points, with room for two lines.
void addCaption(plat::View &page, double y, const QString &caption)
{
    // Begins 10 above the row and is 50 high, so both share a middle: for a field from 50 to 80
    // the caption covers 40 to 90.
    ScreenLook::addCaption(page, {0, y - 10, 80, 50}, caption, 14, ScreenLook::text, Qt::AlignRight);
}

void addBottomButton(plat::View &page, int column, const QString &title, std::function<void()> onTap)
{
    // Leaves 10 points at the sides and between the two columns: on a page 320 wide each button
    // has 145, and column 1 starts at 165.
    const double width = (page.bounds().width() - 30) / 2;
    const double y = page.bounds().height() - 50 - SystemLib::getHomeIndicatorBottomHeight();
    ScreenLook::addButton(page, {10 + column * (width + 10), y, width, 40}, title, ScreenLook::BlueGrey,
                          std::move(onTap));
}

} // namespace

void StoreEnrollUserViewController::loadView()
{
    StoreScreen::loadView();
    makeTopMenuView(LogoAlone);
    // Only the right edge moves, which doubles the width to hold two pages.
    m_pPages = view()->add(contentArea().adjusted(0, 0, contentArea().width(), 0));
    m_pPages->toBack(); // the pages rise under the title bar
    view()->setClips(true);
    fillRequiredPage(addPage(0));
    fillOptionalPage(addPage(1));
}

void StoreEnrollUserViewController::backKeyPressed()
{
    if (m_nPage > 0)
        showPage(0);
    else
        close();
}

plat::View &StoreEnrollUserViewController::addPage(int index)
{
    const QSizeF size = contentArea().size();
    // Page 1 starts one content width further right, out of sight until showPage moves the parent
    // to the left.
    plat::View &page = *m_pPages->add(QRectF({index * size.width(), 0}, size));
    page.add<plat::ImageView>(QRectF(0, 0, size.width(), 30), plat::Bundle::image("subtitle_center"))
        ->setBackground({204, 204, 204});
    ScreenLook::addCaption(page, {10, 0, size.width() - 20, 30}, plat::Bundle::text("Sign up"), 14);
    return page;
}

void StoreEnrollUserViewController::fillRequiredPage(plat::View &page)
{
    const double width = page.bounds().width();
    addCaption(page, 50, '*' + plat::Bundle::text("Email"));
    plat::TextBox *email = addField(page, {90, 50, width - 180, 30}, m_entries.email);
    // A new address also withdraws an earlier confirmation, which belonged to the text that was
    // checked.
    email->onChange = [this] {
        m_idCheck.cancel(); // the check was for the former address
        m_entries.isIdChecked = false;
    };
    ScreenLook::addButton(
        page, {width - 80, 50, 70, 30}, plat::Bundle::text("Check e-mail"), ScreenLook::Green, [this] { idCheck(); },
        14);

    plat::TextBox *password = addRow(page, 100, '*' + plat::Bundle::text("PW"), m_entries.password);
    const QString hint = plat::Bundle::text("Password hint");
    password->setSecret(true);
    password->setHint(hint);
    // The font is fitted to the hint, with 14 points of the field's width kept free.
    password->setFont(StoreLook::fittingFont(hint, 14, password->frame().width() - 14));
    addRow(page, 150, '*' + plat::Bundle::text("Password again"), m_entries.rePassword)->setSecret(true);
    addRow(page, 200, '*' + plat::Bundle::text("Full name"), m_entries.name);

    addCaption(page, 250, '*' + plat::Bundle::text("Phone"));
    // Opens with the prefix that m_entries already holds. The chosen row is an index into the same
    // list that filled the dialog.
    addList(page, {90, 250, 70, 30}, m_entries.tel1, {{200, 250}, "", Enrolment::prefixes()},
            [this](int row) { m_entries.tel1 = Enrolment::prefixes().at(row); });
    addField(page, {165, 250, 70, 30}, m_entries.tel2);
    addField(page, {240, 250, 70, 30}, m_entries.tel3);
    addCaption(page, 300, '*' + plat::Bundle::text("Carrier"));
    addList(page, {90, 300, 60, 30}, m_entries.carrier,
            {{200, 170}, plat::Bundle::text("Carrier"), Enrolment::carriers()},
            [this](int row) { m_entries.carrier = Enrolment::carriers().at(row); });

    addBottomButton(page, 0, plat::Bundle::text("Next"), [this] { next(); });
    addBottomButton(page, 1, plat::Bundle::text("Cancel"), [this] { close(); });
}

void StoreEnrollUserViewController::fillOptionalPage(plat::View &page)
{
    addRow(page, 50, plat::Bundle::text("Company"), m_entries.company);
    addRow(page, 100, plat::Bundle::text("Department"), m_entries.department);
    addRow(page, 150, plat::Bundle::text("Address"), m_entries.address);

    addCaption(page, 200, plat::Bundle::text("Business and job"));
    // Stores a code, not a label: row 0 is the default code and row 3 is that plus 3. The labels
    // must therefore stay in the order of the codes, without gaps. The job list below works alike.
    addList(page, {90, 200, 105, 30}, "",
            {{250, 350}, plat::Bundle::text("Kind of business"), StoreBusinessType::labels()},
            [this](int row) { m_entries.businessType = StoreBusinessType::getBusinessTypeDefault() + row; });
    addList(page, {205, 200, 105, 30}, "", {{250, 350}, plat::Bundle::text("Job"), StoreJob::labels()},
            [this](int row) { m_entries.job = StoreJob::getJobDefault() + row; });

    addCaption(page, 250, plat::Bundle::text("Interests"));
    plat::TextBox *other = addField(page, {20, 300, page.bounds().width() - 30, 30}, m_entries.otherInterest);
    // The field for an interest in the member's own words appears only when that choice is made in
    // the list.
    other->setHidden(true);
    addList(page, {90, 250, 105, 30}, "", {{250, 250}, plat::Bundle::text("Interests"), Enrolment::interests()},
            [this, other](int row) {
                // Interests are counted from 1, so the first row is stored as 1.
                m_entries.interest = row + 1;
                other->setHidden(m_entries.interest != Enrolment::OtherInterest);
            });

    addBottomButton(page, 0, plat::Bundle::text("Join"), [this] { enroll(); });
    addBottomButton(page, 1, plat::Bundle::text("Previous"), [this] { showPage(0); });
}

// The entry takes the text when the edit ends.
plat::TextBox *StoreEnrollUserViewController::addField(plat::View &page, const QRectF &frame, QString &entry)
{
    plat::TextBox *field = StoreLook::addTextField(page, frame);
    field->onBegin = [this, field] { adjustInputView(field); };
    // Holds `entry` by reference, so it must live as long as the field can call back. The callers
    // pass members of m_entries, which belongs to the screen.
    field->onEnd = [this, field, &entry] {
        entry = field->text();
        adjustInputView(nullptr);
    };
    return field;
}

plat::TextBox *StoreEnrollUserViewController::addRow(plat::View &page, double y, const QString &caption, QString &entry)
{
    addCaption(page, y, caption);
    return addField(page, {90, y, page.bounds().width() - 100, 30}, entry);
}

void StoreEnrollUserViewController::addList(plat::View &page, const QRectF &frame, const QString &shown,
                                            const List &list, std::function<void(int row)> onChoice)
{
    // The list and the callback are copied into the handlers, since the caller's temporaries are
    // gone before the first tap. The button shows the label without outer blanks, while the
    // callback gets the row's number.
    ScreenLook::addListButton(page, frame, shown, [this, list, onChoice = std::move(onChoice)](plat::Button &button) {
        view()->add<StoreComboDialog>(list.size, list.title, list.rows, [&button, list, onChoice](int row) {
            ScreenLook::showChoice(button, list.rows[row].trimmed());
            onChoice(row);
        });
    });
}

void StoreEnrollUserViewController::adjustInputView(const plat::TextBox *edited)
{
    QRectF frame = m_pPages->frame();
    // Starts from the resting height each time, so that going from field to field does not add up
    // the shifts. The left edge is kept, and with it the page that is shown.
    frame.moveTop(contentArea().top());
    if (edited) {
        const double keyboardTop = view()->bounds().height() - plat::Device::current().keyboard;
        // Moves up only as far as needed to keep 30 points free below the field. With the content
        // starting at 64, a field ending at 330 and the keyboard at 264, that is 64 + 330 + 30 -
        // 264 = 160. A field that is clear already gives a negative number, and the page stays.
        frame.translate(0, -qMax(0.0, frame.top() + edited->frame().bottom() + 30 - keyboardTop));
    }
    m_pPages->setFrame(frame);
}

void StoreEnrollUserViewController::showPage(int index)
{
    // Must come before the frame is read: the end of an edit puts the pages back to their resting
    // height, and a frame taken earlier would bring the raised one back.
    plat::TextBox::leaveAll(view());
    m_nPage = index;
    QRectF frame = m_pPages->frame();
    frame.moveLeft(-index * contentArea().width());
    plat::animate({.duration = 0.3}, [&] { m_pPages->setFrame(frame); });
}

void StoreEnrollUserViewController::idCheck()
{
    plat::TextBox::leaveAll(view());
    // A tap during a check is ignored, but a change in the address cancels the check and so allows
    // a new one.
    if (!m_idCheck.isRunning())
        m_entries.idCheck(m_idCheck, *m_pMarket,
                          [](const MarketReply &reply) { StoreLook::showNotice(reply.message()); });
}

void StoreEnrollUserViewController::next()
{
    plat::TextBox::leaveAll(view());
    // An empty text means that no fault was found; otherwise it is the notice to show, and the
    // first page stays.
    const QString fault = m_entries.firstFault();
    if (fault.isEmpty())
        showPage(1);
    else
        StoreLook::showNotice(fault);
}

void StoreEnrollUserViewController::enroll()
{
    plat::TextBox::leaveAll(view());
    // A second tap must not send the form again while the first is under way.
    if (m_enrolment.isRunning())
        return;
    m_entries.enroll(m_enrolment, *m_pMarket, [this](const MarketReply &reply) {
        StoreLook::showNotice(reply.message());
        // After a refusal the form stays open with its entries, so that the member can correct
        // them.
        if (reply.isYes())
            close();
    });
}
