/*
 * Shows labels, fonts and text boxes in their variants. The pages take their places from a Column
 * and set on each control what its caption says. framed() gives the text boxes a common border and
 * padding, while colourful() makes a new styled document for each control that takes one. The last
 * page also sets the focus, but only after the page has been filled.
 */
#include "gallery/Page.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Clock.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"

#include <QTextCursor>
#include <QTextDocument>

namespace {

const QString g_long =
    "긴 문장은 낱말 사이에서 줄이 바뀝니다. A long text wraps between its words and ends in dots where "
    "the label has no more room for what is left of it.";

std::unique_ptr<QTextDocument> colourful()
{
    auto document = plat::styled("Each letter can have a style of its own.", plat::systemFont(17));
    QTextCursor cursor(document.get());
    // The end is the position after the last letter: 5 to 11 covers "letter", 16 to 20 "have" and
    // 23 to 28 "style". Other words in the sentence need other numbers. Setting the start drops
    // the old selection, and KeepAnchor stretches the new one. Merging changes only what the
    // format sets, so the font of the document stays.
    const auto mark = [&](int from, int to, const std::function<void(QTextCharFormat &)> &change) {
        QTextCharFormat format;
        change(format);
        cursor.setPosition(from);
        cursor.setPosition(to, QTextCursor::KeepAnchor);
        cursor.mergeCharFormat(format);
    };
    mark(5, 11, [](QTextCharFormat &format) { format.setForeground(plat::Colours::accent); });
    mark(16, 20, [](QTextCharFormat &format) { format.setFontUnderline(true); });
    mark(23, 28, [](QTextCharFormat &format) { format.setFontWeight(QFont::Bold); });
    return document;
}

void labels(plat::View &room)
{
    Column column(room);
    room.add<plat::Label>(column.next("One line", 24), "안녕하세요 Hello 123");
    room.add<plat::Label>(column.next("One line without enough room", 24), g_long);
    room.add<plat::Label>(column.next("Two lines", 50), g_long)->setLines(2);
    // Here 0 means no limit, not no lines.
    room.add<plat::Label>(column.next("Any number of lines", 110), g_long)->setLines(0);
    room.add<plat::Label>(column.next("Styled", 24))->setStyled(colourful());
    for (const Qt::Alignment align : {Qt::AlignLeft, Qt::AlignHCenter, Qt::AlignRight}) {
        auto *label = room.add<plat::Label>(column.next("Aligned", 24), "1,234원");
        // The loop gives only the horizontal part, so the vertical one has to be added for the
        // text to stay in the middle.
        label->setAlign(align | Qt::AlignVCenter);
        label->setBackground(plat::Colours::bar);
    }
}

void fonts(plat::View &room)
{
    Column column(room);
    // The captions repeat the calls as text, so the two must be changed together.
    const std::pair<const char *, QFont> fonts[] = {
        {"systemFont(17)", plat::systemFont(17)},
        {"systemFont(17, Bold)", plat::systemFont(17, plat::Bold)},
        {"systemFont(28)", plat::systemFont(28)},
        {"fontNamed(\"Arial\", 17)", plat::fontNamed("Arial", 17)},
        {"fontNamed(\"Times New Roman\", 17, Italic)", plat::fontNamed("Times New Roman", 17, plat::Italic)}};
    // The height follows the font, so that the larger one is not cut off.
    for (const auto &[name, font] : fonts)
        room.add<plat::Label>(column.next(name, plat::lineHeight(font)), "한글 Typography 0123")->setFont(font);
}

plat::TextBox *framed(plat::View &room, const QRectF &place, bool hasManyLines = false)
{
    auto *box = room.add<plat::TextBox>(place, hasManyLines);
    box->setBorder(1, plat::Colours::line);
    box->setCorner(8);
    // Only a box with many lines keeps 8 free above and below. A box with one line leaves its
    // whole height to the text.
    box->setPadding({10, hasManyLines ? 8. : 0, 10, hasManyLines ? 8. : 0});
    return box;
}

void textBoxes(plat::View &room)
{
    Column column(room);
    framed(room, column.next("Empty, with a hint", 40))->setHint("이름");
    framed(room, column.next("One line", 40))->setText("김민수 Kim");
    auto *secret = framed(room, column.next("Secret", 40));
    secret->setText("secret");
    secret->setSecret(true);
    framed(room, column.next("Many lines", 110), true)->setText(g_long);
    framed(room, column.next("Styled", 60), true)->setStyled(colourful());
    auto *fixed = framed(room, column.next("Not editable", 40));
    fixed->setText("2024-05-15");
    fixed->setEditable(false);
}

void editing(plat::View &room)
{
    Column column(room);
    auto *box = framed(room, column.next("With the focus, a button that clears and a bar", 40));
    box->setText("edit me");
    box->setClearButton(true);
    auto bar = std::make_unique<plat::Toolbar>();
    // The bar is handed to the same box that this handler points to, so it captures the box
    // directly.
    bar->setItems({{}, {.title = "Done", .onTap = [box] { box->leave(); }, .strong = true}});
    box->setBar(std::move(bar));
    // Posted because this function still runs inside PageScreen::viewLoaded(). The page may be
    // closed before the call comes, and then the QPointer is null.
    plat::Clock::post([box = QPointer(box)] { // once the page is on the screen
        if (box)
            box->focus();
    });
}

} // namespace

Group textPages()
{
    return {"Text", {{"Label", labels}, {"Fonts", fonts}, {"TextBox", textBoxes}, {"TextBox in use", editing}}};
}
