/*
 * Builds the search bar of a board: a drop-down field for the column, a text box and a button,
 * which hands the text and the number of the chosen entry to the delegate. The choice is made on a
 * wheel in a sheet that stands in the host's screen, not in this bar, so the bar has to close it
 * itself. Sheet and text input exclude each other: to begin typing closes the sheet, and to open
 * the sheet ends the typing. input() and setInput() let an owner carry the contents from one bar
 * to another.
 */
#include "widgets/board/SearchControl.h"

#include "engine/roles/FormController.h"
#include "foundation/device/SystemLib.h"
#include "foundation/dialogs/VxModalView.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/Picker.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/touch/Tap.h"
#include "widgets/board/WebBoardAttrib.h"
#include "widgets/board/centreRow.h"

#include <QPainter>

namespace {

constexpr double ComboWidth = 100;
// The label starts at 10 and ends at 72, clear of the arrow, which begins at 85.
constexpr double ComboTextWidth = ComboWidth - 38;
constexpr double ToolbarHeight = 44;

// The ground of the drop-down field, with its arrow.
class ComboBox : public plat::View
{
public:
    using View::View;

    void paint(QPainter &painter) override
    {
        plat::Picture(plat::Bundle::image("combo_dropdown_normal_off"), 18).paint(painter, bounds());
        // The upper left corner of an arrow 10 wide and 8 high that points down; it stands in the
        // middle of the height and leaves 5 free at the right.
        const QPointF corner(bounds().width() - 15, bounds().height() / 2 - 4);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(Qt::black);
        painter.drawPolygon(QPolygonF({corner, corner + QPointF(10, 0), corner + QPointF(5, 8)}));
    }
};

// Holds the wheel and its toolbar.
class PickerSheet : public plat::View, public plat::BackKeyTaker
{
public:
    using View::View;

    // Leaves the choice as it was, since only Done takes over the wheel's row.
    void backKeyPressed() override { remove(); }
};

} // namespace

SearchControl::SearchControl(const WebBoardAttrib &attrib, const QStringList &entries, SearchControlDelegate &delegate)
    : m_delegate(delegate), m_entries(entries)
{
    const Font &font = attrib.searchFont();
    const double height = font.size() + 5.0;
    m_pComboBox = add<ComboBox>(QRectF(0, 0, ComboWidth, height));
    m_pComboBox->addGesture<plat::Tap>()->onChange = [this](const plat::Gesture &) { openPicker(); };
    m_pComboValue = m_pComboBox->add<plat::Label>(QRectF(10, 0, ComboTextWidth, height));
    m_pComboValue->setFont(plat::systemFont(font.size()));
    m_pComboValue->setAlign(Qt::AlignCenter);
    // Needs the label made just above, because it writes the entry's title there.
    chooseEntry(0);

    QFont textFont = plat::systemFont(font.size(), font.style() & (Font::Bold | Font::Italic));
    textFont.setUnderline(font.style() & Font::Underline);
    m_pTextField = add<plat::TextBox>(QRectF(0, 0, 150, height));
    m_pTextField->setBackground(Qt::white);
    m_pTextField->setBorder(1, Qt::gray);
    m_pTextField->setPadding({4, 0, 4, 0});
    m_pTextField->setFont(textFont);
    m_pTextField->setColour(attrib.searchColor().getColor());
    m_pTextField->setClearButton(true);
    m_pTextField->onBegin = [this] {
        closePicker();
        m_delegate.shouldBeginEditing();
    };
    m_pTextField->onEnd = [this] {
        if (parentView()) // a bar that has been removed may have lost its board
            m_delegate.didEndEditing();
    };

    m_pButton = add<plat::Button>(QRectF(0, 0, 60, 25));
    const CBoardSearchInfo &info = attrib.pBoardSearchInfo();
    m_pButton->setBack(plat::decoded(info.imageButton));
    // Without a rollover image no picture is set for the pressed state.
    if (!info.imageRollover.isEmpty())
        m_pButton->setBack(plat::decoded(info.imageRollover), plat::Button::Highlighted);
    m_pButton->onTap = [this](plat::Button &) {
        resignView(); // before the text is read, so that a letter that is still being composed counts
        m_delegate.onSearchClick(m_pTextField->text(), m_nEntry);
    };
}

SearchControl::~SearchControl()
{
    // The text box is destroyed only after this body, with the base class. If its editing ended
    // then, the handler would use a bar that is already partly gone.
    m_pTextField->onEnd = {};
    // The sheet belongs to the screen and would outlive the bar, while its Cancel and Done still
    // point to it.
    closePicker();
}

SearchControl::Input SearchControl::input() const
{
    return {m_pTextField->text(), m_nEntry};
}

void SearchControl::setInput(const Input &input)
{
    m_pTextField->setText(input.text);
    chooseEntry(input.entry);
}

void SearchControl::resignView()
{
    closePicker();
    plat::TextBox::leaveAll(this);
}

void SearchControl::layout()
{
    centreRow(*this, {m_pComboBox, m_pTextField, m_pButton});
}

void SearchControl::chooseEntry(int entry)
{
    constexpr int letterSize = 14;
    m_nEntry = entry;
    // An entry outside the list gives an empty title, but its number is kept and reported as it
    // is.
    const QString title = m_entries.value(entry);
    const bool fits = plat::textSize(title, plat::systemFont(letterSize, plat::Bold)).width() <= ComboTextWidth;
    // A title that is too wide is cut to int(62 / 14) = 4 letters. The test uses the fixed letter
    // size, not the font of the record.
    m_pComboValue->setText(fits ? title : title.left(int(ComboTextWidth / letterSize)));
}

void SearchControl::openPicker()
{
    // Also closes a sheet that is still open, so there is at most one, and m_pPicker does not lose
    // track of it.
    resignView();
    FormController *host = m_delegate.pickerHost();
    // Without a host or a screen there is nowhere to put the sheet; the tap then only ends the
    // typing.
    plat::View *screen = host && host->screen() ? VxModalView::placeFor(*host->screen()) : nullptr;
    if (!screen)
        return;
    const bool isLow = host->viewOrientation() == 3 && SystemLib::getUIUserInterfaceIdiom() == 0;
    const double wheelHeight = isLow ? 160 : 216;
    // 44 + 160 = 204 or 44 + 216 = 260; the sheet takes the full width and rests on the lower edge
    // of the screen.
    const double height = ToolbarHeight + wheelHeight;
    const double width = screen->bounds().width();
    m_pPicker = screen->add<PickerSheet>(QRectF(0, screen->bounds().height() - height, width, height));
    m_pPicker->setBackground(Qt::white);

    auto *wheel = m_pPicker->add<plat::Picker>(QRectF(0, ToolbarHeight, width, wheelHeight));
    // The wheel's functions hold copies of the count and the titles, so they don't reach back into
    // the bar while it draws.
    wheel->rowCount = [count = int(m_entries.size())](int) { return count; };
    wheel->title = [entries = m_entries](int, int row) { return entries.value(row); };
    wheel->setWheels(1);
    wheel->select(0, m_nEntry);
    const auto done = [this, wheel] {
        // The wheel must be read before closePicker(), which removes the sheet that it stands in.
        chooseEntry(wheel->selected(0));
        closePicker();
    };
    m_pPicker->add<plat::Toolbar>(QRectF(0, 0, width, ToolbarHeight), true)
        ->setItems(
            {{}, {plat::Bundle::text("Cancel"), [this] { closePicker(); }}, {plat::Bundle::text("Done"), done, true}});
}

void SearchControl::closePicker()
{
    // Callers need not know whether a sheet is open; with none, nothing happens.
    if (m_pPicker)
        m_pPicker->remove();
    m_pPicker = nullptr;
}
