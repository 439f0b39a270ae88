/*
 * Builds the gallery pages for the basic controls, one function per page. Each function receives
 * the view to fill, starts a Column on it and takes a captioned frame from next() for every
 * sample, so the order of the calls is the order on the page. A few samples react to touch through
 * callbacks; the others just show one state. controlPages() at the end ties the functions to their
 * titles.
 */
#include "gallery/Page.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/Picker.h"
#include "platform/controls/Progress.h"
#include "platform/controls/Slider.h"
#include "platform/controls/Spinner.h"
#include "platform/controls/Switch.h"
#include "platform/controls/Toolbar.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

namespace {

// Draws a square of 30 points with corners of radius 10. The callers use caps of 12, which enclose
// the corners and leave 6 points in the middle to be stretched.
QImage rounded(const QColor &colour)
{
    return plat::drawn({30, 30}, [&](QPainter &painter) {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour);
        painter.drawRoundedRect(QRectF(0, 0, 30, 30), 10, 10);
    });
}

void buttons(plat::View &room)
{
    Column column(room);
    room.add<plat::Button>(column.next("Title alone", 44), "Save 저장");

    auto *filled = room.add<plat::Button>(column.next("Background with caps; darker while touched", 44), "Save");
    filled->setBack({rounded(plat::Colours::accent), 12, 12});
    // A picture set for a state replaces the plain one during that state, here while the button is
    // touched.
    filled->setBack({rounded(plat::Colours::accent.darker(130)), 12, 12}, plat::Button::Highlighted);
    filled->setTitleColour(Qt::white);

    auto *icon = room.add<plat::Button>(column.next("Icon and title", 44), "Photos");
    icon->setIcon(landscape({30, 24}));
    icon->setInsets({8, 0, -8, 0}, {}); // moves the title alone
    auto *last = room.add<plat::Button>(column.next("Icon last, left", 44), "More");
    last->setIcon(landscape({30, 24}));
    last->setIconLast(true);
    // Insets of 8 and -8 cancel out in width, so the part moves without being resized; as the
    // second argument they apply to the icon.
    last->setInsets({}, {8, 0, -8, 0});
    last->setAlign(Qt::AlignLeft | Qt::AlignVCenter);

    auto *toggle = room.add<plat::Button>(column.next("Selected: another title and colour", 44), "Follow");
    toggle->setTitle("Following", plat::Button::Selected);
    toggle->setTitleColour(plat::Colours::on, plat::Button::Selected);
    toggle->setSelected(true);
    // Each tap flips the state, so both titles and colours can be seen.
    toggle->onTap = [](plat::Button &button) { button.setSelected(!button.isSelected()); };

    room.add<plat::Button>(column.next("Disabled", 44), "Save")->setEnabled(false);
    auto *lines = room.add<plat::Button>(column.next("Several lines", 60), "A title that needs more than a single line "
                                                                           "because somebody had a lot to say");
    lines->label().setLines(0);
}

void switches(plat::View &room)
{
    Column column(room);
    // Takes just the position from the column, as a switch has a fixed size of 51 by 31, and
    // returns the switch so that the caller can change it further.
    const auto add = [&](const QString &caption, bool isOn) {
        auto *one = room.add<plat::Switch>();
        one->setFrame({column.next(caption, 31).topLeft(), QSizeF(51, 31)});
        one->setOn(isOn);
        return one;
    };
    add("Off", false);
    add("On", true);
    add("Another colour", true)->setTint(plat::Colours::accent);
}

void sliders(plat::View &room)
{
    Column column(room);
    auto *slider = room.add<plat::Slider>(column.next("0 to 100", 31));
    auto *value = room.add<plat::Label>(column.next("Its value", 24), "40");
    slider->setRange(0, 100);
    slider->setValue(40);
    // The callback is set after setValue(), so it does not fill in the first text; the label is
    // therefore created with the same 40. The label must live as long as the slider, because it is
    // captured as a pointer.
    slider->onChange = [value](plat::Slider &moved) { value->setText(QString::number(qRound(moved.value()))); };
    auto *tinted = room.add<plat::Slider>(column.next("Other colours", 31));
    tinted->setValue(0.7);
    tinted->setTints(QColor(255, 149, 0), QColor(255, 230, 200), QColor(255, 149, 0));
}

void progress(plat::View &room)
{
    Column column(room);
    // The share is both the value and the caption, so 0.35 is shown under "35 %".
    for (const double share : {0.0, 0.35, 1.0})
        room.add<plat::Progress>(column.next(QString("%1 %").arg(100 * share), 10))->setValue(share);
    auto *tinted = room.add<plat::Progress>(column.next("Another colour", 10));
    tinted->setValue(0.6);
    tinted->setTint(plat::Colours::on);
}

void spinners(plat::View &room)
{
    Column column(room);
    for (const bool isLarge : {false, true}) {
        auto *spinner = room.add<plat::Spinner>(isLarge);
        // The spinner picks its size from isLarge, so the size is read back before the column
        // reserves room for it.
        const double size = spinner->bounds().width();
        spinner->setFrame({column.next(isLarge ? "Large" : "Small", size).topLeft(), QSizeF(size, size)});
        spinner->start();
    }
}

void toolbars(plat::View &room)
{
    Column column(room);
    // The empty item in the middle is the space that pushes Cancel and Done to the two ends.
    const QList<plat::Toolbar::Item> items{{.title = "Cancel"}, {}, {.title = "Done", .strong = true}};
    room.add<plat::Toolbar>(column.next("A space without title pushes the rest aside", 44))->setItems(items);
    room.add<plat::Toolbar>(column.next("Dark", 44), true)->setItems(items);
}

void picker(plat::View &room)
{
    Column column(room);
    auto *date = room.add<plat::Picker>(column.next("A date: three wheels", 216));
    // Wheel 0 holds 100 years, wheel 1 the months and wheel 2 the days. There are 31 days whatever
    // the month, as the wheels do not depend on each other.
    date->rowCount = [](int wheel) { return wheel == 0 ? 100 : wheel == 1 ? 12 : 31; };
    date->title = [](int wheel, int row) {
        return wheel == 0 ? QString("%1년").arg(1950 + row)
                          : QString("%1%2").arg(row + 1).arg(wheel == 1 ? "월" : "일");
    };
    date->setWheels(3);
    // Rows count from 0: row 74 is the year 1950 + 74 = 2024, row 4 is month 5 and row 14 is day
    // 15.
    date->select(0, 74);
    date->select(1, 4);
    date->select(2, 14);
}

void images(plat::View &room)
{
    Column column(room);
    const std::pair<plat::ImageView::Mode, const char *> modes[] = {{plat::ImageView::Stretch, "Stretch"},
                                                                    {plat::ImageView::Fit, "Fit"},
                                                                    {plat::ImageView::Fill, "Fill"},
                                                                    {plat::ImageView::Centre, "Centre"}};
    // The picture is 90 points high and the frame 70, so the four modes give visibly different
    // results. The background shows what a mode leaves bare.
    for (const auto &[mode, name] : modes) {
        auto *image = room.add<plat::ImageView>(column.next(name, 70), landscape({120, 90}));
        image->setMode(mode);
        image->setBackground(plat::Colours::track);
        // Without clipping, a picture larger than its frame, as with Centre, would run into the
        // samples around it.
        image->setClips(true);
    }
    room.add<plat::ImageView>(column.next("Caps of 12 points keep their size", 40),
                              plat::Picture(rounded(plat::Colours::accent), 12, 12));
    auto *film = room.add<plat::ImageView>(column.next("Several pictures in turn", 30));
    film->setMode(plat::ImageView::TopLeft);
    film->play({rounded(Qt::red), rounded(Qt::darkGreen), rounded(Qt::blue)}, 1.5);
}

} // namespace

// Gives the title of the group and its pages in the order listed. A new page needs a function that
// takes the view, and an entry here.
Group controlPages()
{
    return {"Controls",
            {{"Button", buttons},
             {"Switch", switches},
             {"Slider", sliders},
             {"Progress", progress},
             {"Spinner", spinners},
             {"Toolbar", toolbars},
             {"Picker", picker},
             {"ImageView", images}}};
}
