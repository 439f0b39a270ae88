/*
 * Tests text boxes from the first touch to the end of an edit. A box being edited holds a Qt
 * widget as its editor, which editorIn finds inside a HostView; press and compose send key and
 * input method events straight to it, while bench.type does the ordinary typing. The tests note
 * the calls of the handlers and compare their order with the text and with TextBox::focused. The
 * keyboard and its bar are on the screen too, so a screen without views at the end shows that they
 * have gone.
 */
#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Calls.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Alert.h"
#include "platform/view/HostView.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QApplication>
#include <QClipboard>
#include <QInputMethodEvent>
#include <QTest>
#include <QTextCursor>
#include <QTextDocument>

#include <ctime>

using plat::TextBox;

namespace {

// Null when no direct child hosts a widget, so press and compose are for a box that is being
// edited.
QWidget *editorIn(const plat::View &view)
{
    for (const plat::View *inner : view.views())
        if (const auto *host = dynamic_cast<const plat::HostView *>(inner))
            return host->widget();
    return nullptr;
}

void press(const TextBox &box, int key, Qt::KeyboardModifiers modifiers = Qt::NoModifier)
{
    // The event carries no text, so it serves for commands such as Backspace or Ctrl+A; letters go
    // through bench.type.
    QKeyEvent event(QEvent::KeyPress, key, modifiers);
    QCoreApplication::sendEvent(editorIn(box), &event);
}

void compose(const TextBox &box, const QString &preedit, const QString &committed = {})
{
    // The preedit is the syllable still being built, the commit string is finished text. One event
    // may hold both: the finished text goes in first and the new syllable follows it.
    QInputMethodEvent event(preedit, {});
    event.setCommitString(committed);
    QCoreApplication::sendEvent(editorIn(box), &event);
}

std::unique_ptr<plat::Toolbar> barWith(const QString &title, std::function<void()> onTap = {})
{
    auto bar = std::make_unique<plat::Toolbar>();
    bar->setItems({{}, {.title = title, .onTap = std::move(onTap)}});
    return bar;
}

} // namespace

// What a text box tells and asks, and what it shows before, during and after an edit.
class tst_TextBox : public QObject
{
    Q_OBJECT

private slots:
    void tellsInOrder();
    void endlessWordShowsInTime();
    void beginMayBeRefused();
    void asksForEachChange_data();
    void asksForEachChange();
    void refusedChangeLeavesTheText_data();
    void refusedChangeLeavesTheText();
    void handlerMayCorrectTheText();
    void composesKorean();
    void leavingTakesOverTheSyllable();
    void touchElsewhereFindsTheWholeText();
    void returnKey();
    void barAboveTheKeyboard();
    void clearButton();
    void anyHandlerMayRemoveTheBox_data();
    void anyHandlerMayRemoveTheBox();
    void alertTakesTheFocus();
    void readOnlyLeavesTouchesToOthers();
    void manyLinesGrowAndScroll();
    void styledText();
    void editorCoversThePaintedText_data();
    void editorCoversThePaintedText();
    void tapPutsTheCaret();
    void endsWhenItLeavesTheScreen();
    void goesWhileTheFingerSelects();
    void takesKeysOfTheWindow();
};

void tst_TextBox::tellsInOrder()
{
    plat::Bench bench;
    QStringList heard;
    plat::Calls calls;
    // The lambda copies event, which lasts for one round of the loop. mid(8) cuts off the word
    // keyboard, and a missing height becomes an empty string: WillShow260, but plain DidHide.
    for (const QString event : {"keyboardWillShow", "keyboardDidShow", "keyboardDidHide"})
        calls.hear(event,
                   [&heard, event](const QVariantMap &data) { heard << event.mid(8) + data["height"].toString(); });
    const auto make = [&](const QString &name, double y) {
        auto *box = bench.screen().add<TextBox>(QRectF(0, y, 200, 40));
        box->mayBegin = [&heard, name] {
            heard << name + "?";
            return true;
        };
        box->onBegin = [&heard, name] { heard << name + " begins"; };
        box->onEnd = [&heard, name] { heard << name + " ends"; };
        return box;
    };
    auto *a = make("a", 100), *b = make("b", 200);
    bench.tap(a);
    bench.step();
    QCOMPARE(std::exchange(heard, {}), QStringList({"a?", "a begins", "WillShow260", "DidShow260"}));
    // b is asked while a is still being edited, and a ends only after b has agreed. The keyboard
    // is announced again for b without going away in between.
    bench.tap(b);
    bench.step();
    QCOMPARE(std::exchange(heard, {}), QStringList({"b?", "a ends", "b begins", "WillShow260", "DidShow260"}));
    QCOMPARE(TextBox::focused(), b);
    TextBox::leaveAll(a);
    QCOMPARE(TextBox::focused(), b);
    TextBox::leaveAll(&bench.screen());
    bench.step();
    QCOMPARE(heard, QStringList({"b ends", "DidHide"}));
    bench.step(1);
    QCOMPARE(bench.screen().views().size(), 2u); // the keyboard has gone
}

void tst_TextBox::beginMayBeRefused()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    bool mayBegin = false;
    // The variable is read at each attempt, so changing it below is enough to let the box begin. A
    // refusal holds for a touch and for focus(), which returns whether it worked.
    box->mayBegin = [&] { return mayBegin; };
    bench.tap(box);
    QVERIFY(!TextBox::focused());
    QVERIFY(!box->focus());
    mayBegin = true;
    QVERIFY(box->focus());
    QCOMPARE(TextBox::focused(), box);
}

void tst_TextBox::asksForEachChange_data()
{
    QTest::addColumn<bool>("manyLines");
    QTest::addColumn<QString>("before");
    QTest::addColumn<QList<int>>("keys"); // then the key x
    // Lists the calls of mayChange as position, number of letters replaced and new text, joined by
    // slashes.
    QTest::addColumn<QString>("asked");
    QTest::addColumn<QString>("after");
    for (const bool many : {false, true}) {
        const auto row = [&](const char *name, const QString &before, const QList<int> &keys, const QString &asked,
                             const QString &after) {
            QTest::addRow("%s, %s", name, many ? "many lines" : "one line") << many << before << keys << asked << after;
        };
        row("at the end", "ab", {}, "2 0 x", "abx");
        // From xxx and xxxx alone nobody could tell where the new letter went; the caret after
        // Home and Right gives position 1.
        row("the second of three equal letters", "xxx", {Qt::Key_Home, Qt::Key_Right}, "1 0 x", "xxxx");
        // Key_Select stands for Ctrl+A in this table and is translated when the keys are pressed.
        row("in place of all", "ab", {Qt::Key_Select}, "0 2 x", "x");
        // Left puts the caret at 2, and Backspace takes the letter at 1: this asks 1 1 with no new
        // text. Then x goes in at 1, which asks 1 0 x.
        row("after a letter was deleted", "aab", {Qt::Key_Left, Qt::Key_Backspace}, "1 1 /1 0 x", "axb");
    }
}

void tst_TextBox::asksForEachChange()
{
    QFETCH(bool, manyLines);
    QFETCH(QString, before);
    QFETCH(QList<int>, keys);
    QFETCH(QString, asked);
    QFETCH(QString, after);
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 80), manyLines);
    box->setText(before);
    box->focus();
    QStringList heard;
    int changes = 0;
    box->mayChange = [&](int from, int length, const QString &text) {
        heard << QString("%1 %2 %3").arg(from).arg(length).arg(text);
        return true;
    };
    box->onChange = [&] { ++changes; };
    for (const int key : keys)
        key == Qt::Key_Select ? press(*box, Qt::Key_A, Qt::ControlModifier) : press(*box, key);
    bench.type("x");
    QCOMPARE(heard.join('/'), asked);
    QCOMPARE(box->text(), after);
    QCOMPARE(changes, heard.size());
}

void tst_TextBox::refusedChangeLeavesTheText_data()
{
    QTest::addColumn<bool>("manyLines");
    QTest::newRow("one line") << false;
    QTest::newRow("many lines") << true;
}

void tst_TextBox::refusedChangeLeavesTheText()
{
    QFETCH(bool, manyLines);
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 80), manyLines);
    box->focus();
    int changes = 0;
    // Allows insertions other than x; a deletion or a replacement has a length above 0 and is
    // refused.
    box->mayChange = [](int, int length, const QString &text) { return length == 0 && text != "x"; };
    box->onChange = [&] { ++changes; };
    bench.type("1x2x3");
    press(*box, Qt::Key_Backspace);
    QCOMPARE(box->text(), "123");
    QCOMPARE(changes, 3);
    press(*box, Qt::Key_A, Qt::ControlModifier);
    bench.type("4");
    // The refused 4 must leave no selection behind: the syllable goes in after 123 with length 0,
    // while replacing the three letters would be refused as well.
    compose(*box, {}, QString::fromUtf8("한"));
    QCOMPARE(box->text(), QString::fromUtf8("123한"));
    box->leave();
    QCOMPARE(box->text(), QString::fromUtf8("123한"));
}

void tst_TextBox::handlerMayCorrectTheText()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    int changes = 0;
    box->onChange = [&] {
        ++changes;
        // setText must not call this handler again, hence 3 changes for 3 letters. The caret has
        // to stay behind the corrected text, or the next letter would land in the wrong place.
        box->setText(box->text().toUpper());
    };
    box->focus();
    bench.type("abc");
    QCOMPARE(box->text(), "ABC");
    QCOMPARE(changes, 3);
    box->onChange = {};
    box->mayChange = [&](int, int, const QString &text) {
        // The handler replaces the text and then refuses the letter; the refusal must not bring
        // ABC back.
        box->setText("instead of " + text);
        return false;
    };
    bench.type("d");
    QCOMPARE(box->text(), "instead of d");
}

void tst_TextBox::composesKorean()
{
    plat::Bench bench;
    const QString han = QString::fromUtf8("한"), geul = QString::fromUtf8("글");
    for (const bool manyLines : {false, true}) {
        auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 80), manyLines);
        box->setHint("Name");
        QStringList heard;
        box->mayChange = [&](int from, int length, const QString &text) {
            heard << QString("%1 %2 %3").arg(from).arg(length).arg(text);
            return true;
        };
        box->onChange = [&] { heard << box->text(); };
        box->focus();
        const QImage empty = plat::Screen::picture(box);
        // An unfinished syllable is painted but is no text yet: nothing is asked, nothing is told
        // and text() stays empty.
        for (const char *step : {"ㅎ", "하", "한"})
            compose(*box, QString::fromUtf8(step));
        QCOMPARE(box->text(), "");
        QVERIFY(heard.isEmpty());
        QVERIFY(plat::Screen::picture(box) != empty);
        // Finishes the first syllable and begins the next in one event. Only the finished one is
        // asked for, at position 0; the second follows at position 1 when it is committed.
        compose(*box, QString::fromUtf8("그"), han);
        QCOMPARE(std::exchange(heard, {}), QStringList({"0 0 " + han, han}));
        compose(*box, {}, geul);
        QCOMPARE(std::exchange(heard, {}), QStringList({"1 0 " + geul, han + geul}));
        box->remove();
        bench.step();
    }
}

void tst_TextBox::leavingTakesOverTheSyllable()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    QStringList heard;
    box->onChange = [&] { heard << "changed"; };
    box->onEnd = [&] { heard << box->text(); };
    box->focus();
    compose(*box, QString::fromUtf8("한"));
    // Leaving finishes the open syllable before the end is told, so onEnd already reads it in
    // text().
    box->leave();
    QCOMPARE(heard, QStringList({"changed", QString::fromUtf8("한")}));
    box->focus();
    compose(*box, QString::fromUtf8("글"));
    box->setText("other"); // by code: what was being typed has lost its place
    QCOMPARE(box->text(), "other");
    box->leave();
    QCOMPARE(box->text(), "other");
}

void tst_TextBox::touchElsewhereFindsTheWholeText()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    auto *send = bench.screen().add<plat::Button>(QRectF(0, 200, 200, 40), "Send");
    QString sent;
    send->onTap = [&](plat::Button &) {
        sent = box->text();
        box->setText({});
    };
    box->focus();
    // Leaves one syllable finished and one open. The touch on the button has to take over the open
    // one before onTap reads the text, and the edit goes on afterwards.
    compose(*box, QString::fromUtf8("글"), QString::fromUtf8("한"));
    bench.tap(send);
    QCOMPARE(sent, QString::fromUtf8("한글"));
    QCOMPARE(TextBox::focused(), box);
    QCOMPARE(box->text(), "");
    compose(*box, QString::fromUtf8("글"));
    // The touch on the empty screen finishes the syllable, and telling so deletes the box in the
    // middle of that touch.
    box->onChange = [&] { delete box; };
    bench.tap(&bench.screen(), {300, 300});
    QVERIFY(!TextBox::focused());
}

void tst_TextBox::returnKey()
{
    plat::Bench bench;
    auto *line = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    line->focus();
    bench.type("a\n");
    QVERIFY(!TextBox::focused());
    line->onReturn = [] { return false; };
    line->focus();
    // With false as the answer the edit goes on, and the return itself leaves no trace in the
    // text.
    bench.type("\nb");
    QCOMPARE(TextBox::focused(), line);
    QCOMPARE(line->text(), "ab");

    auto *page = bench.screen().add<TextBox>(QRectF(0, 200, 200, 80), true);
    page->focus();
    bench.type("a\n\n\nb");
    QCOMPARE(page->text(), "a\n\n\nb");
    QGuiApplication::clipboard()->setText("c\n\nd");
    press(*page, Qt::Key_V, Qt::ControlModifier);
    QCOMPARE(page->text(), "a\n\n\nbc\n\nd");
    // Six lines: a, two empty ones, bc, an empty one and d. Typed, pasted and empty lines must
    // have the same height.
    QCOMPARE(page->styledText()->size().height(), 6 * plat::lineHeight(plat::systemFont(17))); // all as the first one
    page->onReturn = [] { return true; };
    bench.type("\n");
    QVERIFY(!TextBox::focused());
    QCOMPARE(page->text(), "a\n\n\nbc\n\nd");
}

void tst_TextBox::barAboveTheKeyboard()
{
    plat::Bench bench;
    plat::Calls calls;
    QList<double> heights;
    calls.hear("keyboardDidShow", [&](const QVariantMap &data) { heights << data["height"].toDouble(); });
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    box->setBar(barWith("Old"));
    box->focus();
    bench.step();
    box->setBar(barWith("Done", [=] { box->leave(); }));
    bench.step(1);
    QCOMPARE(heights, QList<double>({304, 304})); // again for the new bar
    plat::Button *done = buttonIn(&bench.screen(), "Done");
    QVERIFY(!buttonIn(&bench.screen(), "Old"));
    // The lower edge of the button, 44 down, lies on the top of the keyboard: a screen 844 high
    // less 260 is 584.
    QCOMPARE(done->map({0, 44}, nullptr).y(), 844. - 260);
    bench.tap(done);
    QVERIFY(!TextBox::focused());
    bench.step(1);
    QVERIFY(!buttonIn(&bench.screen(), "Done"));
    box->focus(); // the bar is still there for the next edit
    bench.step(1);
    QVERIFY(buttonIn(&bench.screen(), "Done"));
    box->remove(); // the bar goes with its box
    bench.step(1);
    QVERIFY(bench.screen().views().empty());

    plat::Device::current().keyboard = 0; // a keyboard is attached
    box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    box->focus();
    bench.step(1);
    QCOMPARE(heights.last(), 0);
    box->setBar(barWith("Done"));
    bench.step(1);
    QCOMPARE(heights.last(), 44 + plat::Device::current().insets.bottom()); // above the rim that the screen keeps free
}

void tst_TextBox::clearButton()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    box->setText("some text");
    box->setClearButton(true);
    QStringList heard;
    box->onChange = [&] { heard << "changed to " + box->text(); };
    box->focus();
    // Ten points from the right edge and halfway down is the button, which shows while the box is
    // edited and has text. It clears the text, tells so once and keeps the focus.
    bench.tap(box, {190, 20});
    QCOMPARE(heard, QStringList("changed to "));
    QCOMPARE(TextBox::focused(), box);
    box->setText("more");
    box->leave();
    bench.tap(box, {190, 20}); // there is no button: the edit begins
    QCOMPARE(box->text(), "more");
}

void tst_TextBox::anyHandlerMayRemoveTheBox_data()
{
    QTest::addColumn<QString>("handler");
    QTest::addColumn<bool>("manyLines");
    for (const bool many : {false, true})
        for (const char *handler :
             {"mayBegin", "onBegin", "keyboard", "mayChange", "onChange", "onReturn", "onEnd", "bar"})
            QTest::addRow("%s %d", handler, many) << handler << many;
}

void tst_TextBox::anyHandlerMayRemoveTheBox()
{
    QFETCH(QString, handler);
    QFETCH(bool, manyLines);
    plat::Bench bench;
    // QPointer turns null when the box is deleted, so the variable keeps no stale address.
    const QPointer<TextBox> box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 80), manyLines);
    int removed = 0;
    // Counts before deleting, since the running function object may go with the box, and uses
    // nothing captured afterwards. The result serves the handlers that must answer; the bar's
    // button ignores it.
    const auto remove = [&] {
        ++removed;
        delete box; // at once: the worst that can happen
        return true;
    };
    plat::Calls calls;
    if (handler == "mayBegin")
        box->mayBegin = remove;
    else if (handler == "onBegin")
        box->onBegin = remove;
    else if (handler == "keyboard")
        calls.hear("keyboardWillShow", [&](const QVariantMap &) { remove(); });
    else if (handler == "mayChange")
        box->mayChange = [&](int, int, const QString &) { return remove(); };
    else if (handler == "onChange")
        box->onChange = remove;
    else if (handler == "onReturn")
        box->onReturn = remove;
    else if (handler == "onEnd")
        box->onEnd = remove;
    else
        box->setBar(barWith("Remove", remove));
    // The steps from here walk through a whole edit, and each handler strikes at its own point.
    // The typing after an early removal must then find no box and go nowhere.
    bench.tap(box);
    bench.type("a");
    if (handler == "onReturn")
        bench.type("\n");
    bench.step(1);
    if (handler == "bar")
        bench.tap(buttonIn(&bench.screen(), "Remove"));
    if (handler == "onEnd")
        box->leave();
    QCOMPARE(removed, 1);
    QVERIFY(!TextBox::focused());
    bench.step(1);
    QVERIFY(bench.screen().views().empty());
}

void tst_TextBox::alertTakesTheFocus()
{
    plat::Bench bench;
    auto *a = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    auto *b = bench.screen().add<TextBox>(QRectF(0, 200, 200, 40));
    // The touch on b makes a end, which brings up the alert. b was about to begin and must now not
    // get the focus; once the alert is answered it can.
    a->onEnd = [] { plat::show({.title = "Not a number", .buttons = {"OK"}}); };
    bench.tap(a);
    bench.tap(b);
    QVERIFY(plat::shownAlert());
    QVERIFY(!TextBox::focused());
    plat::answer(0);
    bench.step(1);
    QVERIFY(b->focus());
}

void tst_TextBox::readOnlyLeavesTouchesToOthers()
{
    plat::Bench bench;
    auto *below = bench.screen().add<plat::Button>(QRectF(0, 100, 200, 40));
    // The box lies inside the button and fills it, so a touch that the box does not take goes to
    // the button.
    auto *box = below->add<TextBox>(QRectF(0, 0, 200, 40));
    int taps = 0;
    below->onTap = [&](plat::Button &) { ++taps; };
    bench.tap(box);
    QCOMPARE(taps, 0);
    box->setEditable(false);
    QVERIFY(!TextBox::focused());
    bench.tap(box);
    QCOMPARE(taps, 1);
    QVERIFY(!box->focus());
}

void tst_TextBox::manyLinesGrowAndScroll()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 60), true);
    const double line = plat::lineHeight(box->font());
    box->setPadding({5, 5, 5, 5});
    int changes = 0;
    box->onContent = [&](QSizeF) { ++changes; };
    box->setText("1\n2\n3\n4\n5");
    box->layout();
    QCOMPARE(box->content().height(), 5 * line + 10);
    QCOMPARE(changes, 1);
    box->focus();
    bench.type("\n6");
    bench.step();
    QCOMPARE(box->content().height(), 6 * line + 10);
    // The box is 60 high, so the very bottom is at the height of the content less 60; 2 points
    // more are allowed.
    QVERIFY(box->offset().y() >= box->content().height() - 62); // follows the caret
    press(*box, Qt::Key_Home, Qt::ControlModifier);
    bench.step();
    QVERIFY(box->offset().y() < 5);
    // Dragging moves the text away from the caret, which must not pull it back.
    bench.drag(box, {0, -50});
    bench.step(2);
    QVERIFY(box->offset().y() > 20);
    // Less the padding, 20 points of width remain, so the four words need at least four lines.
    box->setFrame({0, 100, 30, 60});
    box->setText("wraps at every word");
    bench.step();
    QVERIFY(box->content().height() >= 4 * line);
    box->leave();
    box->setOffset({0, 20});
    box->setText("1\n2\n3\n4\n5\n6\n7");
    QCOMPARE(box->offset(), QPointF(0, 0)); // another text begins at its top
}

void tst_TextBox::styledText()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 300, 100), true);
    auto text = plat::styled("plain bold", plat::systemFont(17));
    QTextCursor cursor(text.get());
    // Position 6 is the b of bold, behind five letters and a space. The merge changes weight and
    // colour and keeps the rest of the format.
    cursor.setPosition(6);
    cursor.movePosition(QTextCursor::End, QTextCursor::KeepAnchor);
    QTextCharFormat bold;
    bold.setFontWeight(QFont::Bold);
    bold.setForeground(Qt::blue);
    cursor.mergeCharFormat(bold);
    box->setStyled(std::move(text));
    const auto formatAt = [&](int position) {
        // charFormat gives the format of the letter before the cursor: 12 asks for the r that was
        // typed last, which has to take on the style of bold.
        QTextCursor at(box->styledText());
        at.setPosition(position);
        return at.charFormat();
    };
    box->focus();
    bench.type("er");
    box->leave();
    QCOMPARE(box->text(), "plain bolder");
    QCOMPARE(formatAt(12).fontWeight(), int(QFont::Bold));
    QCOMPARE(formatAt(12).foreground().color(), QColor(Qt::blue));
    QCOMPARE(formatAt(2).fontWeight(), int(QFont::Normal));
    box->setColour(Qt::red);
    QCOMPARE(formatAt(12).foreground().color(), QColor(Qt::red));
    QCOMPARE(formatAt(12).fontWeight(), int(QFont::Bold));
    // The same text once more: setting it still drops the styles, so equal text is no reason to
    // skip the work.
    box->setText("plain bolder");
    bench.step();
    QCOMPARE(formatAt(12).fontWeight(), int(QFont::Normal));
}

void tst_TextBox::editorCoversThePaintedText_data()
{
    QTest::addColumn<bool>("manyLines");
    QTest::addColumn<bool>("secret");
    QTest::addColumn<int>("align");
    QTest::addColumn<int>("size");
    QTest::addColumn<QString>("font");
    QTest::newRow("left") << false << false << int(Qt::AlignLeft) << 17 << "";
    QTest::newRow("right") << false << false << int(Qt::AlignRight) << 17 << "";
    QTest::newRow("large, at the bottom") << false << false << int(Qt::AlignLeft | Qt::AlignBottom) << 24 << "";
    QTest::newRow("small, at the top") << false << false << int(Qt::AlignLeft | Qt::AlignTop) << 11 << "";
    QTest::newRow("secret") << false << true << int(Qt::AlignLeft) << 17 << "";
    QTest::newRow("a font without Korean letters") << false << false << int(Qt::AlignLeft) << 17 << "Arial";
    QTest::newRow("many lines") << true << false << int(Qt::AlignLeft) << 15 << "";
    QTest::newRow("many lines, right") << true << false << int(Qt::AlignRight) << 15 << "";
}

void tst_TextBox::editorCoversThePaintedText()
{
    QFETCH(bool, manyLines);
    QFETCH(bool, secret);
    QFETCH(int, align);
    QFETCH(int, size);
    QFETCH(QString, font);
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 61), manyLines);
    box->setPadding({4, 3, 4, 3});
    box->setFont(plat::fontNamed(font, size));
    box->setAlign(Qt::Alignment(align));
    box->setSecret(secret);
    box->setText(QString::fromUtf8("한글 Wijg"));
    const QImage painted = plat::Screen::picture(box);
    box->focus();
    bench.step(0.51); // the caret blinks
    const QImage edited = plat::Screen::picture(box);
    // Qt moves a line to whole points: compare the boxes around the letters.
    const auto inked = [](const QImage &image) {
        // Begins as a null rectangle, which |= widens pixel by pixel. Pixels with an alpha of 100
        // or less, such as the soft edges of letters, are left out.
        QRect ink;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                if (qAlpha(image.pixel(x, y)) > 100)
                    ink |= QRect(x, y, 1, 1);
        return ink;
    };
    const QRect a = inked(painted), b = inked(edited);
    // Two blank pictures would agree perfectly, so there has to be ink of some width.
    QVERIFY(a.width() > 40);
    const int off = std::max({std::abs(a.left() - b.left()), std::abs(a.top() - b.top()),
                              std::abs(a.right() - b.right()), std::abs(a.bottom() - b.bottom())});
    QVERIFY2(off <= 1, qPrintable(QString::number(off))); // pixels, of which a point has two
}

void tst_TextBox::tapPutsTheCaret()
{
    plat::Bench bench;
    for (const bool manyLines : {false, true}) {
        auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40), manyLines);
        box->setText("0123456789");
        // The width of 012 leads to the gap between 2 and 3, where a has to go in. This touch also
        // begins the edit, so it must both open the editor and place the caret.
        const double x = plat::textSize("012", box->font()).width();
        bench.tap(box, {x, 10});
        bench.type("a");
        bench.step(1);
        bench.tap(box, {1, 10}); // now on the editor itself
        bench.type("b");
        QCOMPARE(box->text(), "b012a3456789");
        box->remove();
        bench.step(1);
    }
}

void tst_TextBox::endsWhenItLeavesTheScreen()
{
    plat::Bench bench;
    auto *row = bench.screen().add<plat::View>(QRectF(0, 100, 200, 40));
    auto *box = row->add<TextBox>(QRectF(0, 0, 200, 40));
    int ends = 0;
    box->onEnd = [&] { ++ends; };
    box->focus();
    // kept owns the row and with it the box, so both live on off the screen and can be asked
    // below. The edit ends at once, and onEnd is told once.
    const auto kept = row->take(); // as a list does with a row that has scrolled away
    QVERIFY(!TextBox::focused());
    bench.step(1);
    QCOMPARE(ends, 1);
    QVERIFY(!box->focus());
    bench.step(1);
    QVERIFY(bench.screen().views().empty());
}

// The last test, since its window stays. Beyond the edge Qt scrolls on by a timer, which must find no text that has
// gone.
void tst_TextBox::goesWhileTheFingerSelects()
{
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 100, 200, 60), true);
    box->setText("one\ntwo");
    bench.tap(box);
    bench.step();
    plat::Screen::press({20, 110});
    bench.step(1);
    plat::Screen::move({20, 400});
    box->leave();
    box->remove();
    bench.step();
    // A Qt timer runs in real time, so the test really waits and then lets the due events through.
    QThread::msleep(150);
    QCoreApplication::processEvents();
    QVERIFY(!TextBox::focused());
}

void tst_TextBox::takesKeysOfTheWindow()
{
    plat::Bench bench;
    // Opens a real window, so that keys pass through Qt's own focus. This test is the last slot in
    // the list, so the others have run before the window opens.
    plat::Screen::open();
    auto *a = bench.screen().add<TextBox>(QRectF(0, 100, 200, 40));
    auto *b = bench.screen().add<TextBox>(QRectF(0, 200, 200, 80), true);
    QApplication::processEvents();
    for (TextBox *box : {a, b}) {
        bench.tap(box);
        bench.step();
        QCOMPARE(QApplication::focusWidget(), editorIn(*box));
        QTest::keyClicks(QApplication::focusWidget(), "abc");
        // Tab goes to the other box, from the second round to the first, and leaves no character
        // behind, even with many lines.
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
        QCOMPARE(TextBox::focused(), box == a ? b : a);
        QCOMPARE(box->text(), "abc");
    }
    // The loop ended with Tab from b, so d goes into a, whose whole text is selected on arrival.
    // The tab in this string moves on to b, where e is added behind abc.
    bench.type("d\te");
    QCOMPARE(a->text(), "d"); // replaced
    QCOMPARE(b->text(), "abce");
    b->leave();
    bench.step();
    QVERIFY(!QApplication::focusWidget());
}

// Another user may have written it.
void tst_TextBox::endlessWordShowsInTime()
{
    // This is processor time, so waiting for other programs does not count. It starts before the
    // bench and covers both texts.
    const std::clock_t start = std::clock();
    plat::Bench bench;
    auto *box = bench.screen().add<TextBox>(QRectF(0, 0, 300, 100), true);
    for (const QString &text : {QString(600'000, u'가'), QStringLiteral("short")}) {
        box->setText(text);
        bench.step();
        // Both sides are truth values: the long word must be higher than 600,000 points, and the
        // short one, with 5 letters, must not.
        QCOMPARE(box->content().height() > 600'000, text.size() > 5);
    }
    QVERIFY((std::clock() - start) / CLOCKS_PER_SEC < 10);
}

// This object, made at program start, is the only use of the class here. The moc include below is
// needed because the Q_OBJECT class is defined in a .cpp file.
static const TestCase s_case = testCase<tst_TextBox>();
#include "tst_TextBox.moc"
