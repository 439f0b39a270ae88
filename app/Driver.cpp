/*
 * Turns one line of text into a finger, key or system action on the running program and lets the
 * clock move just as far as that action needs. run() picks the step by its first word; the steps
 * find their target through the open form's widgets, the labels in sight or the front web page.
 * They report trouble through fail(), and the text left in m_strFault decides what run() returns.
 * Time passes in advance(), on which the gestures and waits are built. Answers for the script go
 * to standard output, one line each.
 */
#include "Driver.h"

#include "engine/app/AppManager.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "host/ModelViewController.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/WebView.h"
#include "platform/core/AppEvents.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Covering.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Screen.h"
#include "platform/view/Geometry.h"
#include "platform/view/HostView.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QThread>

#include <cstdio>

namespace {

constexpr double frame = 1 / 60.0;
// At 60 frames a second a tap lasts about 3 frames and a hold about 72.
constexpr double tapSeconds = 0.05, holdSeconds = 1.2;

QPointF middleOf(const plat::View &view)
{
    return view.map(view.bounds().center(), nullptr);
}

// The views of one class that are not hidden, from the back to the front.
template <class V> QList<V *> viewsIn(plat::View &view)
{
    QList<V *> found;
    // A hidden view ends the search for its whole branch, so a visible child of a hidden parent is
    // not found.
    if (view.isHidden())
        return found;
    if (auto *wanted = dynamic_cast<V *>(&view))
        found << wanted;
    for (plat::View *inside : plat::inDrawingOrder(view))
        found << viewsIn<V>(*inside);
    return found;
}

// The labels that a finger can reach, from top to bottom.
QList<plat::Label *> shownTexts()
{
    QList<plat::Label *> texts = viewsIn<plat::Label>(plat::Screen::root());
    texts.removeIf([](const plat::Label *label) { return label->text().isEmpty() || !plat::isInSight(*label); });
    const auto top = [](const plat::Label *label) { return label->map({0, 0}, nullptr).y(); };
    // The sort is stable: labels at the same height stay in drawing order, which also decides
    // which of them press() meets first.
    std::stable_sort(texts.begin(), texts.end(), [&](auto *one, auto *other) { return top(one) < top(other); });
    return texts;
}

// The web page in sight. When there is none, a page that is scrolled away counts too.
plat::WebView *frontPage()
{
    const QList<plat::WebView *> pages = viewsIn<plat::WebView>(plat::Screen::root());
    // The list runs from back to front, so the search goes backwards to meet the frontmost page
    // first. With no pages at all, value(-1) gives nullptr.
    const auto seen = std::find_if(pages.rbegin(), pages.rend(), [](auto *page) { return plat::isInSight(*page); });
    return seen != pages.rend() ? *seen : pages.value(pages.size() - 1);
}

QString textOf(const QVariant &answer)
{
    const QJsonDocument json = QJsonDocument::fromVariant(answer); // of a list or an object
    return json.isNull() ? answer.toString() : QString::fromUtf8(json.toJson(QJsonDocument::Compact));
}

void print(QString text)
{
    // Backslashes are doubled first; done later, this would also double those that the line breaks
    // have just been given. A text of two lines thus stays one line of output.
    text.replace('\\', "\\\\").replace('\n', "\\n").replace('\r', "\\r");
    std::printf("%s\n", text.toUtf8().constData());
    // A script that reads through a pipe gets the answer at once, not when the buffer is full.
    std::fflush(stdout);
}

} // namespace

// An empty line and one that starts with '#' count as done. The fault of the step before is
// cleared first, since its text alone tells success from failure.
bool Driver::run(const QString &line)
{
    m_strFault.clear();
    const QStringList words = line.split(' ', Qt::SkipEmptyParts);
    const QString step = words.value(0);
    const QString name = words.value(1);
    // The text after the step's name in one piece, with its inner spaces: for "press Save as" this
    // is "Save as", while name is just "Save".
    const QString rest = line.section(' ', 1, -1, QString::SectionSkipEmpty);
    if (step == "wait")
        wait();
    else if (step == "tap")
        tap(words.mid(1));
    else if (step == "swipe" || step == "drag")
        swipe(words.mid(1), step == "swipe");
    else if (step == "lift")
        plat::Screen::release();
    else if (step == "type")
        type(name, line.section(' ', 2, -1, QString::SectionSkipEmpty));
    else if (step == "press")
        press(rest, tapSeconds);
    else if (step == "hold")
        hold(rest);
    else if (step == "page")
        page(rest);
    else if (step == "texts")
        texts();
    else if (step == "keys")
        keys(rest);
    else if (step == "install")
        install(rest);
    else if (step == "network")
        network(name);
    else if (step == "turn")
        turn();
    else if (step == "away")
        away(name.toDouble() / 1000);
    else if (step == "open")
        open(name);
    else if (step == "value")
        value(name);
    else if (step == "alert")
        alert();
    else if (step == "answer")
        answer(name);
    else if (step == "advance")
        advance(name.toDouble() / 1000);
    else if (step == "shot")
        shot(name);
    else if (step == "back")
        plat::pressBackKey();
    else if (step == "close")
        close();
    else if (!step.isEmpty() && !step.startsWith('#'))
        fail("unknown step " + step);
    return m_strFault.isEmpty();
}

// Requests and web pages answer in real time, all else by the clock.
void Driver::advance(double seconds)
{
    do {
        // While something is busy, real time passes but the clock gets steps of 0, so a slow
        // answer does not use up any of the given seconds.
        while (plat::Clock::isBusy()) {
            QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
            plat::Clock::step(0);
            QThread::msleep(1);
        }
        const double step = qMin(seconds, frame);
        plat::Clock::step(step);
        seconds -= step;
    } while (seconds > 0);
}

// Goes on frame by frame until nothing is busy or waiting and the front form, if there is one, has
// loaded. The limit of 30 seconds, some 1800 frames, is counted by the clock; reaching it ends the
// step without a fault.
void Driver::wait()
{
    static constexpr double longest = 30;
    for (double waited = 0; waited < longest; waited += frame) {
        advance(frame);
        const ModelViewController *front = VeltraViewController::frontForm();
        const bool isStarting = front && !front->isLoadedForm();
        if (!plat::Clock::isBusy() && !plat::Clock::isWaiting() && !isStarting)
            return;
    }
}

void Driver::tap(const QStringList &words)
{
    // Two words are a point, "tap 100 200"; otherwise the first word names a widget.
    if (words.size() == 2) {
        tapAt({words[0].toDouble(), words[1].toDouble()}, tapSeconds);
        return;
    }
    const CAtom *atom = widget(words.value(0));
    const QPointF point = atom ? middleOf(*atom) : QPointF();
    // Both widget() and middleOf() may have failed by now, and middleOf() returns a point even for
    // a widget outside the screen. So the fault is asked, not the point.
    if (m_strFault.isEmpty())
        tapAt(point, tapSeconds);
}

// The finger stays down while the clock runs for the given time, which is all that tells a tap
// from a hold. The last frame lets the program react to the release.
void Driver::tapAt(QPointF point, double seconds)
{
    plat::Screen::press(point);
    advance(seconds);
    plat::Screen::release();
    advance(frame);
}

// The way takes 18 frames, 0.3 seconds: from X 0 to X 180 the finger moves by 10 a frame and ends
// exactly on 180. With lifts false it stays down, until the step "lift" for instance.
void Driver::swipe(const QStringList &words, bool lifts)
{
    static constexpr int steps = 18; // frames
    if (words.size() != 4) {
        fail("a finger moves from X Y to X Y");
        return;
    }
    const QPointF from(words[0].toDouble(), words[1].toDouble());
    const QPointF to(words[2].toDouble(), words[3].toDouble());
    plat::Screen::press(from);
    for (int i = 1; i <= steps; ++i) {
        advance(frame);
        plat::Screen::move(from + (to - from) * i / steps);
    }
    if (lifts)
        plat::Screen::release();
    advance(frame);
}

// Replaces what the box holds. The tap gives it the focus, and selecting all makes the typed text
// take the place of the old.
void Driver::type(const QString &name, const QString &text)
{
    tap({name});
    if (!m_strFault.isEmpty())
        return;
    plat::TextBox *box = plat::TextBox::focused();
    if (!box) {
        fail(name + " takes no text");
        return;
    }
    plat::Screen::selectAll();
    // Typing nothing would leave the old text selected but there, so an empty text is sent as a
    // backspace.
    plat::Screen::type(text.isEmpty() ? QStringLiteral("\b") : text);
    // Asked anew, because typing may have changed the focus and the earlier pointer may no longer
    // fit.
    if (plat::TextBox::focused())
        plat::TextBox::focused()->leave();
    advance(frame);
}

// The whole text must match, letter for letter. Of two labels that say the same, the upper one is
// pressed. The return right after the tap matters, as the tap may change the views that the list
// points to.
void Driver::press(const QString &text, double seconds)
{
    for (const plat::Label *label : shownTexts()) {
        if (label->text() == text) {
            tapAt(::middleOf(*label), seconds);
            return;
        }
    }
    fail("nothing on the screen says " + text);
}

void Driver::hold(const QString &what)
{
    const QStringList words = what.split(' ', Qt::SkipEmptyParts);
    bool hasX = false, hasY = false;
    const QPointF point(words.value(0).toDouble(&hasX), words.value(1).toDouble(&hasY));
    // "hold 100 200" is a point; "hold 10 items" and "hold 100" are looked up as the text of a
    // label.
    if (words.size() == 2 && hasX && hasY)
        tapAt(point, holdSeconds);
    else
        press(what, holdSeconds);
}

void Driver::page(const QString &script)
{
    advance(0); // the page may still be loading
    plat::WebView *front = frontPage();
    if (!front) {
        fail("no web page shows");
        return;
    }
    struct Answer
    {
        QVariant value;
        QString error = "the page gives no answer";
    };
    // Shared with the callback, which may run after this method has returned and must still have a
    // place to write to. If it has not run within the two frames below, the error set at the start
    // remains and becomes the fault.
    const auto answer = std::make_shared<Answer>();
    front->run(script, [answer](const QVariant &value, const QString &error) { *answer = {value, error}; });
    advance(frame);
    advance(frame); // pages report a little later
    if (answer->error.isEmpty())
        print(textOf(answer->value));
    else
        fail(answer->error);
}

void Driver::texts()
{
    for (const plat::Label *label : shownTexts())
        print(label->text());
}

// Unlike type(), this neither taps nor clears anything: the keys go to whatever has the focus. A
// line cannot hold a real line break or tab, so they are written as \n and \t.
void Driver::keys(QString text)
{
    if (plat::TextBox::focused() || plat::HostView::keyReceiver())
        plat::Screen::type(text.replace("\\n", "\n").replace("\\t", "\t"));
    else
        fail("nothing takes keys");
    advance(frame);
}

void Driver::install(const QString &package)
{
    if (!AppManager().install(package))
        fail("the package cannot be installed");
}

void Driver::network(const QString &kind)
{
    // The place in this list is the value stored for the device: none 0, mobile 1, wifi 2. Keep
    // the order; an unknown word gives -1.
    const qsizetype number = QStringList{"none", "mobile", "wifi"}.indexOf(kind);
    if (number < 0) {
        fail("the network is none, mobile or wifi");
        return;
    }
    plat::Clock::post([number] {
        plat::Device::current().network = int(number);
        plat::Device::changed();
    });
    advance(frame);
}

// Changes to the other orientation if the front controller allows it: from portrait, its
// orientations must include Landscape. Otherwise nothing happens, and that is no fault.
void Driver::turn()
{
    const plat::Controller *front = plat::Controller::top();
    const bool turned = !plat::Device::current().landscape;
    if (!front || !(front->orientations() & (turned ? plat::Controller::Landscape : plat::Controller::Portrait)))
        return;
    plat::Clock::post([turned] {
        plat::Device::current().landscape = turned;
        plat::Device::changed();
    });
    advance(frame);
}

void Driver::away(double seconds)
{
    // A finger left down by "drag" is called off before the program goes behind.
    plat::Screen::cancel();
    plat::Clock::post([] { plat::AppEvents::send("appBehind"); });
    advance(seconds);
    plat::Clock::post([] { plat::AppEvents::send("appInFront"); });
    advance(frame);
}

void Driver::open(const QString &address)
{
    plat::Clock::post([address] { plat::AppEvents::send("openAddress", {{"address", address}}); });
    advance(frame);
}

void Driver::value(const QString &name)
{
    if (const CAtom *atom = widget(name))
        print(atom->getContentString(false));
}

void Driver::alert()
{
    const plat::Alert *shown = plat::shownAlert();
    if (!shown) {
        print("none");
        return;
    }
    // Empty parts are left out: the title "Delete", no text and the buttons Yes and No print as
    // "Delete | [Yes] [No]". An alert without buttons shows "[]".
    QStringList parts{shown->title, shown->text, '[' + shown->buttons.join("] [") + ']'};
    parts.removeAll("");
    print(parts.join(" | "));
}

void Driver::answer(const QString &button)
{
    const plat::Alert *shown = plat::shownAlert();
    bool isNumber = false;
    const int number = button.toInt(&isNumber);
    // Buttons count from 0. An alert that has none still takes the answer 0, hence the lower bound
    // of 1.
    if (!shown || !isNumber || number < 0 || number >= qMax(1, int(shown->buttons.size()))) {
        fail(shown ? "the alert has no button " + button : QString("no alert shows"));
        return;
    }
    plat::answer(number);
    advance(frame);
}

void Driver::shot(const QString &file)
{
    if (!plat::Screen::picture().save(file, "PNG"))
        fail("cannot write " + file);
}

void Driver::close()
{
    if (ModelViewController *front = form())
        front->closeInFront();
    advance(frame);
}

// Sets the fault itself when it returns nullptr, so callers need only skip their work.
ModelViewController *Driver::form()
{
    ModelViewController *front = VeltraViewController::frontForm();
    if (!front)
        fail("no form is open");
    return front;
}

// For "price[2]" the form is asked for price, and then the row scroll of that atom for the price
// in row 2. A plain name ends after the first lookup. Returns nullptr with a fault if either
// lookup finds nothing.
CAtom *Driver::widget(const QString &name)
{
    const ModelViewController *front = form();
    static const QRegularExpression cell(R"(^(.+)\[(\d+)\]$)"); // NAME[ROW], from 0
    const QRegularExpressionMatch parts = cell.match(name);
    CAtom *atom = front ? front->vudirERer()->getAtomByVaName(parts.hasMatch() ? parts.captured(1) : name) : nullptr;
    if (atom && parts.hasMatch()) {
        RowScroll *scroll = atom->getRowScroll();
        atom = scroll ? scroll->findAtom(parts.captured(1), parts.captured(2).toInt()) : nullptr;
    }
    // Without a form, form() has already set its own fault, which must not be replaced by this
    // one.
    if (front && !atom)
        fail("the form has no widget " + name);
    return atom;
}

QPointF Driver::middleOf(const CAtom &widget)
{
    const plat::View *view = widget.getOwnView();
    const plat::View *root = view;
    // The climb stops early at a hidden view, so it reaches the screen's root only if the widget
    // and the parents below that root are all shown. A view that hangs in no screen ends at some
    // other root.
    while (root && root->parentView() && !root->isHidden())
        root = root->parentView();
    if (!view || root != &plat::Screen::root()) {
        fail("the widget is not on the screen");
        return {};
    }
    const QPointF middle = ::middleOf(*view);
    if (!plat::Screen::root().bounds().contains(middle))
        fail("the widget lies outside the screen");
    return middle;
}
