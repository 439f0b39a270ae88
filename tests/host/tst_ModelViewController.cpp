/*
 * Shows whole forms on a simulated screen and checks positions, pixels, focus and the contents of
 * widgets. A test describes a form with the sample types; open() writes it to a model file and
 * opens that, and FormBench::show() adds the step in which the form starts. openInside() opens the
 * same file again within a view of the first form, so the inner form has widgets of the same names
 * as the outer one, and a test must look them up through the right controller. FormBench takes the
 * root controller away at its end, so that forms do not reach into the next test.
 */
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "foundation/dialogs/DialogView.h"
#include "foundation/dialogs/VxWaitView.h"
#include "foundation/values/CVarArrayX.h"
#include "host/HostStart.h"
#include "host/ModelViewController.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Covering.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Chats.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/PageContainers.h"
#include "samples/widgets/Scrolls.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/chat/ChatClasses.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/input/InputClasses.h"
#include "widgets/scroll/ScrollClasses.h"

#include <QDir>
#include <QTest>

class tst_ModelViewController : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        TestForm::registerClasses();
        registerChatClasses();
        registerContainerClasses();
        registerInputClasses();
        registerScrollClasses();
        startHost();
    }
    void formHidesFromRecorders_data();
    void formHidesFromRecorders();
    void longFormBeginsAtItsTop();
    void lastWidgetCanBeReached();
    void matrixNeedsTheRoomOfItsVisibleLines();
    void editedWidgetComesIntoSight();
    void editedWidgetStaysBelowTheTitle_data();
    void editedWidgetStaysBelowTheTitle();
    void editedWidgetInADrawer();
    void formInsideAnother();
    void formInsideHasTheRoomOfAPage_data();
    void formInsideHasTheRoomOfAPage();
    void messengerInAFormInside();
    void backKeyClosesWhatLiesInFront();
    void editLeavesTheBarForAFormInside();
    void grownFormKeepsItsWidth();
    void shrunkFormKeepsItsWidgets();
    void quickLinksFloatOverTheForm();
    void busyIndicatorGoes_data();
    void busyIndicatorGoes();
    void hearsOfTheDevice();
    void screenStaysOnForAScript();
    void optionMenu();
    void touchOnThePageStartsAnimations();
};

namespace {

const QString s_app = "app";

ModelViewController *open(const sample::Form &form)
{
    // The file has the same path for each form, and opening it for writing empties it, so a form
    // replaces the one before it. Null comes back if the folder or the file cannot be made.
    const QString folder = AppManager::getAppsPath() + '/' + s_app + "/assets/model_archive";
    QFile file(folder + "/form.QPM");
    if (!QDir().mkpath(folder) || !file.open(QIODevice::WriteOnly))
        return nullptr;
    file.write(form.file());
    // Writes out what QFile still holds in its buffer; the file has to be whole before the model
    // is opened.
    file.close();
    const auto setting = std::make_shared<AppSetting>();
    setting->setAppId(s_app);
    return ModelViewController::openModel(
        {.model = "form", .appSetting = setting, .fromController = plat::Controller::top()});
}

// Shares the app setting of the outer form and places the new one in the given view. It does not
// step the bench, so callers do that before they use the inner form's widgets.
ModelViewController *openInside(ModelViewController &outer, plat::View &place)
{
    return ModelViewController::openModel({.model = "form",
                                           .appSetting = outer.vudirERer()->sharedAppSetting(),
                                           .fromView = &place,
                                           .fromController = &outer,
                                           .isProperBntExec = true});
}

struct FormBench : plat::Bench
{
    ~FormBench() { plat::Controller::setRoot(nullptr); }
    ModelViewController *show(const sample::Form &form)
    {
        ModelViewController *controller = open(form);
        // qFatal() ends the program, so show() does not return null and its callers need no check.
        if (!controller)
            qFatal("The form cannot be opened");
        step(1);
        return controller;
    }
};

// Whether a widget stands between the upper edge of the screen and the keyboard.
bool isInSight(const CAtom &atom)
{
    // With no keyboard its height is 0, and the lower edge of the screen is the limit.
    const double keyboardTop = plat::Screen::root().bounds().height() - plat::Device::current().keyboard;
    const plat::View *view = atom.getAtomView();
    // Mapping to null gives positions on the screen. Only the vertical ones count, and a widget
    // cut off at either edge is not in sight.
    return view->map({0, 0}, nullptr).y() >= 0 && view->map(view->bounds().bottomLeft(), nullptr).y() <= keyboardTop;
}

} // namespace

void tst_ModelViewController::formHidesFromRecorders_data()
{
    QTest::addColumn<bool>("isProtected");
    QTest::newRow("a form that forbids it") << true;
    QTest::newRow("any other form") << false;
}

void tst_ModelViewController::formHidesFromRecorders()
{
    QFETCH(bool, isProtected);
    FormBench bench;
    sample::Form form("Salaries");
    form.page().look.color = sample::argb(0, 255, 0);
    if (isProtected)
        form.frame.flags |= sample::Frame::PreventCapture;
    bench.show(form);
    // Seen first without a recorder, so that a form which was not drawn at all cannot pass for a
    // hidden one.
    QCOMPARE(bench.pixel(200, 400), QColor(Qt::green));

    plat::Device::current().isCaptured = true;
    plat::Device::changed();
    // Holds for both rows: the protected form must lose its green while captured, and the other
    // must keep it.
    QCOMPARE(bench.pixel(200, 400) != QColor(Qt::green), isProtected);
    plat::Device::current().isCaptured = false;
    plat::Device::changed();
    QCOMPARE(bench.pixel(200, 400), QColor(Qt::green));
}

// A long form begins at its top also where it is enlarged, as on a tablet.
void tst_ModelViewController::longFormBeginsAtItsTop()
{
    FormBench bench;
    sample::Form form("Orders");
    const double width = bench.screen().bounds().width();
    // The division cuts off a fraction, so the expected zoom is worked out from the same cut
    // value: a screen 391 wide gives a form of 195 and a zoom of about 2.005, not 2.
    form.frame.size = form.page().look.size = {int(width / 2), 2000};
    ModelViewController *controller = bench.show(form);
    QCOMPARE(controller->scrollView()->zoom(), width / int(width / 2));
    QCOMPARE(controller->scrollView()->offset(), QPointF(0, 0));
}

// The last widget stands in the strip that the status bar takes from the form's height.
void tst_ModelViewController::lastWidgetCanBeReached()
{
    for (const bool isList : {false, true}) {
        FormBench bench;
        sample::Form form("Orders");
        form.frame.size = form.page().look.size = {480, 3000};
        // Both kinds of widget come to a height of 200, the list by 5 visible rows of 40, and so
        // end at 2800 + 200 = 3000, exactly the end of the form.
        if (isList)
            form.add<sample::Scrollable>("LAST", {20, 2800, 300, 40}).attrib.visibleRows = 5;
        else
            form.add<sample::Input>("LAST", {20, 2800, 300, 200});
        ModelViewController *controller = bench.show(form);
        // 3000 is the height of the whole form and too far as an offset. What inside() makes of it
        // must bring the widget's lower edge to that of the scroll view.
        controller->scrollView()->setOffset(controller->scrollView()->inside({0, 3000}));
        const plat::View *last = controller->vudirERer()->getAtomByVaName("LAST")->getAtomView();
        QVERIFY(plat::isInSight(*last));
        QCOMPARE(last->frame().height(), 200);
        QCOMPARE(last->map(last->bounds().bottomLeft(), controller->scrollView()).y(),
                 controller->scrollView()->bounds().bottom());
    }
}

void tst_ModelViewController::matrixNeedsTheRoomOfItsVisibleLines()
{
    // The argument serves only to choose the widget type. Each call has its own bench and reads
    // the height before that bench takes the form away.
    const auto height = []<class Scroll>(const Scroll &) {
        FormBench bench;
        sample::Form form("Orders");
        form.frame.size = form.page().look.size = {480, 3000};
        // At 40 a row, all 10 rows would reach from 2700 to 3100, beyond the form's 3000, and that
        // would show in the height of the content.
        form.add<Scroll>("LINES", {20, 2700, 300, 40}).attrib.allRows = 10;
        return bench.show(form)->scrollView()->content().height();
    };
    QCOMPARE(height(sample::MatrixScroll()), height(sample::Scrollable()));
}

// The keyboard's "Next" leads to widgets far below and back to the first one.
void tst_ModelViewController::editedWidgetComesIntoSight()
{
    FormBench bench;
    sample::Form form("Orders");
    form.frame.size = form.page().look.size = {480, 3000};
    form.add<sample::Input>("FIRST", {20, 20, 300, 60});
    form.add<sample::Input>("LAST", {20, 2800, 300, 60});
    form.add<sample::Input>("IN_BAR", {20, 2920, 300, 60});
    // IN_BAR, from 2920 to 2980, stands inside the bar, while LAST ends at 2860, above it.
    form.frame.bottomBarStart = 2900;
    form.frame.bottomBarEnd = 3000;
    ModelViewController *controller = bench.show(form);
    // In this order the form has to go far down, then deal with a field in the bar, then come all
    // the way back up.
    for (const char *name : {"LAST", "IN_BAR", "FIRST"}) {
        CAtom *atom = controller->vudirERer()->getAtomByVaName(name);
        QVERIFY(atom && atom->becomeFirstResponder());
        bench.step(1);
        QVERIFY(isInSight(*atom));
    }
}

void tst_ModelViewController::editedWidgetStaysBelowTheTitle_data()
{
    QTest::addColumn<bool>("isUpright");
    QTest::newRow("upright") << true;
    QTest::newRow("on its side, where the keyboard leaves little room") << false;
}

void tst_ModelViewController::editedWidgetStaysBelowTheTitle()
{
    QFETCH(bool, isUpright);
    FormBench bench;
    sample::Form form("Orders");
    form.frame.size = form.page().look.size = isUpright ? QSize(480, 3000) : QSize(3000, 800);
    if (!isUpright)
        form.frame.flags = sample::Frame::Horizontal;
    form.frame.topBarHeight = 80;
    form.add<sample::Input>("FIRST", {20, 200, 300, 50});
    form.add<sample::Input>("LAST", {20, 2800, 300, 50});
    ModelViewController *controller = bench.show(form);
    const plat::View *title = controller->view()->tagged(FormController::barTag);
    for (const char *name : {"LAST", "FIRST"}) {
        CAtom *atom = controller->vudirERer()->getAtomByVaName(name);
        QVERIFY(atom && atom->becomeFirstResponder());
        bench.step(1);
        QVERIFY(isInSight(*atom));
        // Measured in the title's own coordinates, so the check holds wherever the title stands on
        // the screen. Being in sight is not enough, since a field behind the title would pass that
        // too.
        QVERIFY(atom->getAtomView()->map({0, 0}, title).y() >= title->bounds().bottom());
    }
}

// The drawer is closed at first.
void tst_ModelViewController::editedWidgetInADrawer()
{
    FormBench bench;
    sample::Form form("Orders");
    // The areas are nested: the drawer's page holds LAST and the pane, and the pane's page holds
    // IN_PANE. At 900 in a drawer 500 high, and at 700 in a pane 240 high, both fields lie outside
    // what their area shows at first, so focusing them has to open the drawer and scroll within
    // it.
    auto &drawer = form.add<sample::SlidingView>("DRAWER", {0, 0, 480, 500});
    const int page = form.addPage(drawer, {});
    auto &pane = form.add<sample::ScrollViewAtom>("PANE", {10, 250, 440, 240}, page);
    form.add<sample::Input>("IN_PANE", {10, 700, 300, 60}, form.addPage(pane, {}));
    form.add<sample::Input>("LAST", {10, 900, 300, 60}, page);
    ModelViewController *controller = bench.show(form);
    for (const char *name : {"LAST", "IN_PANE"}) {
        CAtom *atom = controller->vudirERer()->getAtomByVaName(name);
        QVERIFY(atom && atom->becomeFirstResponder());
        bench.step(1);
        QVERIFY(isInSight(*atom));
    }
    VariantX none;
    controller->vudirERer()->getAtomByVaName("DRAWER")->action(583, {}, none); // a script closes it
    // A field that has gone away with the drawer must not go on receiving what is typed.
    QVERIFY(!plat::TextBox::focused());
}

// The lists of a form inside another need the whole screen, and what is edited there stands above the keyboard.
void tst_ModelViewController::formInsideAnother()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Combo>("CITY").attrib.memory = {"Seoul", "Busan"};
    form.add<sample::AutoComplete>("NAME", {20, 100, 440, 60}).attrib.menu = {"Kim", "Lee"};
    ModelViewController *outer = bench.show(form);
    plat::View *page = outer->vudirERer()->getAtomByVaName("CITY")->getAtomView()->parentView();
    // Placed low on the page, so that the keyboard would cover the inner form's fields if nothing
    // moved.
    ModelViewController *inner = openInside(*outer, *page->add(QRectF(50, 600, 400, 200)));
    QVERIFY(inner);
    bench.step(1);
    CAtom *city = inner->vudirERer()->getAtomByVaName("CITY");
    bench.tap(city->getAtomView());
    bench.step(1);
    // The list is looked for in the outer form's view, as the last and so the front one; inside
    // the inner form it would have just 400 by 200.
    auto *list = dynamic_cast<DialogView *>(outer->view()->views().back());
    QVERIFY(list);
    // Counted from 55, one and a half rows down is the middle of the second row, "Busan".
    bench.tap(list->dialogView(), {100, 55 + 1.5 * DialogView::getDialogViewTableRowHeight()});
    bench.step(1);
    QCOMPARE(city->getContentString(false), "Busan");

    CAtom *name = inner->vudirERer()->getAtomByVaName("NAME");
    const plat::View *view = name->getAtomView();
    // Kept for the last check: once a suggestion has been taken, the field must be back where it
    // stood before the edit.
    const double before = view->map({0, 0}, nullptr).y();
    QVERIFY(name->becomeFirstResponder());
    bench.step(1);
    const double keyboardTop = bench.screen().bounds().height() - plat::Device::current().keyboard;
    QVERIFY(view->map(view->bounds().bottomLeft(), nullptr).y() <= keyboardTop);
    bench.type("L");
    bench.step(1);
    bench.tap(outer->view()->views().back()); // what is suggested
    bench.step(1);
    QCOMPARE(name->getContentString(false), "Lee");
    QCOMPARE(view->map({0, 0}, nullptr).y(), before);
}

void tst_ModelViewController::formInsideHasTheRoomOfAPage_data()
{
    QTest::addColumn<QString>("opener");
    QTest::newRow("from a bar") << "IN_BAR";
    QTest::newRow("from a list row") << "IN_ROW";
}

void tst_ModelViewController::formInsideHasTheRoomOfAPage()
{
    QFETCH(QString, opener);
    FormBench bench;
    sample::Form form("Orders");
    form.frame.size = form.page().look.size = {480, 2000};
    form.frame.bottomBarStart = 1900;
    form.frame.bottomBarEnd = 2000;
    form.add<sample::Input>("IN_BAR", {20, 1920, 300, 60}).attrib.flags = sample::Attrib::OpensInside;
    auto &lines = form.add<sample::Scrollable>("LINES", {20, 100, 400, 60});
    auto &cell = form.add<sample::Input>("IN_ROW", {20, 100, 300, 60});
    cell.attrib.flags = sample::Attrib::OpensInside;
    // Makes the field a cell of the list, so that it is found in the list's rows.
    lines.bind(cell);
    ModelViewController *outer = bench.show(form);
    CAtom *atom = outer->vudirERer()->getAtomByVaName(opener);
    // A name leads to the widget as the form defines it. For one that belongs to a list, the copy
    // in row 0 is the one to use; IN_BAR belongs to none and stays as it is.
    if (RowScroll *rows = atom->getRowScroll())
        atom = rows->findAtom(opener, 0);
    // Scrolled away from the top first, and checked, since the return to 0 would otherwise prove
    // nothing.
    outer->scrollView()->setOffset({0, 100});
    bench.step(1);
    QCOMPARE(outer->scrollView()->offset().y(), 100);
    // "form" is the name of the model file, so the form opens itself once more.
    QVERIFY(atom->callReference("form", {}));
    bench.step(1);
    QCOMPARE(outer->scrollView()->offset().y(), 0); // the form's beginning is in sight
    const plat::View *page = outer->vudirERer()->getUIView(0);
    QVERIFY(page->views().back()->controller() != outer);
    // The inner form takes up the page and not just the field of 300 by 60 that opened it.
    QCOMPARE(page->views().back()->frame(), page->bounds());
    plat::pressBackKey();
    bench.step(1);
    // The step before this lets the closing finish; then the front view of the page belongs to the
    // outer form again.
    QCOMPARE(page->views().back()->controller(), outer);
    QVERIFY(outer->isOpen());
}

// A messenger goes up further than other widgets.
void tst_ModelViewController::messengerInAFormInside()
{
    FormBench bench;
    sample::Form form("Chat");
    form.add<sample::Input>("NAME", {20, 600, 300, 60});
    // Same place and size as NAME, and both are measured with the same arguments, so a difference
    // in the lift can come only from the kind of widget.
    form.add<sample::LumoMessenger>("CHAT", {20, 600, 300, 60});
    ModelViewController *outer = bench.show(form);
    ModelViewController *inner = openInside(*outer, *outer->vudirERer()->getAtomByVaName("NAME")->getMainView());
    QVERIFY(inner);
    bench.step(1);
    QList<int> lifts;
    for (const char *name : {"NAME", "CHAT"}) {
        // moveViewPosition() is told of no widget and goes by the selected one, so the selection
        // has to come first.
        inner->vudirERer()->setSelectedAtom(inner->vudirERer()->getAtomByVaName(name));
        lifts << inner->moveViewPosition(660, 300);
        // Put back before the next round, so that the second lift does not start from the first.
        inner->restoreViewPosition();
    }
    QVERIFY(lifts[0] > 0);
    // What the two lifts have in common cancels out, which leaves 110 - 30 = 80 more for the
    // messenger.
    QCOMPARE(lifts[1] - lifts[0], 110 - 30);
}

void tst_ModelViewController::backKeyClosesWhatLiesInFront()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Input>("NAME", {20, 20, 300, 60});
    ModelViewController *outer = bench.show(form);
    plat::View *page = outer->vudirERer()->getAtomByVaName("NAME")->getMainView();
    // Held weakly, so that the test does not keep a closed form alive and can see when it is
    // destroyed.
    const std::weak_ptr<plat::Controller> part =
        openInside(*outer, *page->add(QRectF(50, 100, 400, 300)))->weak_from_this();
    // Opened last and on the page itself, so it lies in front of the part.
    const std::weak_ptr<plat::Controller> whole = openInside(*outer, *page)->weak_from_this();
    bench.step(1);
    plat::pressBackKey();
    plat::pressBackKey(); // the form in front is already closing
    bench.step(1);
    QVERIFY(whole.expired());
    // The second press is swallowed: it closes neither the part nor the outer form.
    QVERIFY(!part.expired() && outer->isOpen());
    // The part covers only a piece of the page, and the key passes it by and closes the outer
    // form.
    plat::pressBackKey();
    QVERIFY(!outer->isOpen());
    bench.step(1);
}

// The outer form still has its own field selected.
void tst_ModelViewController::editLeavesTheBarForAFormInside()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Input>("NAME", {20, 20, 300, 60});
    form.add<sample::Input>("IN_BAR", {20, 720, 300, 60});
    // IN_BAR, from 720 to 780, stands inside this bar. The inner form is read from the same file
    // and has such a bar as well.
    form.frame.bottomBarStart = 700;
    form.frame.bottomBarEnd = 800;
    ModelViewController *outer = bench.show(form);
    plat::View *page = outer->vudirERer()->getAtomByVaName("NAME")->getAtomView()->parentView();
    ModelViewController *inner = openInside(*outer, *page->add(QRectF(50, 100, 400, 300)));
    QVERIFY(inner);
    bench.step(1);
    // The order matters: the bar's field is edited first, so that its selection in the outer form
    // is still there when the inner form's field gets the focus.
    for (ModelViewController *controller : {outer, inner}) {
        CAtom *atom = controller->vudirERer()->getAtomByVaName(controller == outer ? "IN_BAR" : "NAME");
        QVERIFY(atom && atom->becomeFirstResponder());
        bench.step(1);
        QVERIFY(isInSight(*atom));
    }
}

void tst_ModelViewController::grownFormKeepsItsWidth()
{
    FormBench bench;
    sample::Form form("Orders");
    form.page().look.color = sample::argb(0, 255, 0);
    const double width = bench.screen().bounds().width();
    form.frame.size = form.page().look.size = {int(width / 2), 100}; // shown twice as large
    ModelViewController *controller = bench.show(form);
    controller->autoSizeChanged(50);
    // contentHeight() is in the form's own units, which are shown at twice their size: a height of
    // 150 would end 300 below the top of the scroll view.
    const double end = controller->scrollView()->frame().top() + 2 * controller->contentHeight();
    // Taken close to the right edge, so a form that grew in height but fell back to its unscaled
    // width would fail here.
    QCOMPARE(bench.pixel(width - 5, end - 5), QColor(Qt::green));
    QCOMPARE(bench.pixel(width - 5, end + 5), QColor(Qt::black));
}

// A list has become shorter, and the field below it is not among those that follow it.
void tst_ModelViewController::shrunkFormKeepsItsWidgets()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Input>("LAST", {20, 700, 300, 60});
    ModelViewController *controller = bench.show(form);
    const double height = controller->contentHeight();
    // The field can end up beyond the new end: a height of 800 would shrink to 500, with the field
    // still at 700. A tap must reach it all the same.
    controller->autoSizeChanged(-300);
    QCOMPARE(controller->contentHeight(), height - 300);
    bench.tap(controller->vudirERer()->getAtomByVaName("LAST")->getAtomView());
    QVERIFY(plat::TextBox::focused());
    // Changes count in full in both directions, so the same amount added again gives the old
    // height.
    controller->autoSizeChanged(300);
    QCOMPARE(controller->contentHeight(), height);
}

void tst_ModelViewController::quickLinksFloatOverTheForm()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Input>("LINKS", {0, 0, 480, 400});
    ModelViewController *controller = bench.show(form);
    // The area for the links is made after this square, from a widget that covers it, so an area
    // with a filled background would hide the green.
    controller->scrollView()->add<plat::View>(QRectF(0, 0, 200, 200))->setBackground(Qt::green);
    controller->makeQuickLinkAreaView(controller->vudirERer()->getAtomByVaName("LINKS"));
    QCOMPARE(bench.pixel(100, 150), QColor(Qt::green));
}

void tst_ModelViewController::busyIndicatorGoes_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<bool>("isTakenAway");
    QTest::newRow("when the form has started") << "" << false;
    QTest::newRow("that its script switches off meanwhile") << "on open() { form.561 = 0; }" << false;
    QTest::newRow("with a form that goes before it has started") << "" << true;
}

void tst_ModelViewController::busyIndicatorGoes()
{
    QFETCH(QString, script);
    QFETCH(bool, isTakenAway);
    FormBench bench;
    // The form opens over this controller, which gives the last row something that can dismiss it.
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    sample::Form form("Orders");
    form.script.text = script;
    // Uses open() and not show(), whose step would let the form start before the indicator could
    // be counted.
    QVERIFY(open(form));
    QCOMPARE(VxWaitView::sharedInstance()->count(), 1);
    if (isTakenAway)
        plat::Controller::root()->dismiss(false);
    bench.step(1);
    // The count must come to exactly 0 also where the script has switched the indicator off
    // itself; taking it down twice would leave -1. The instance is shared, so a wrong count would
    // carry over into later tests.
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
}

void tst_ModelViewController::hearsOfTheDevice()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Input>("NEWS");
    // The open handler sets the text while the other two add to it, so a message delivered before
    // the form has opened would be wiped out and missed in the result.
    form.script.text = R"(
        on open() { NEWS.value = "open"; }
        on 96(kind, text) { NEWS.value = NEWS.value & ", " & kind & " " & text; }
        on 97(state) { NEWS.value = NEWS.value & ", network " & state; })";
    // Opened without a step, because the start parameter has to be in place before the form
    // starts.
    ModelViewController *controller = open(form);
    QVERIFY(controller);
    controller->setStartParameter("a$b"); // of a tapped notification
    bench.step(1);
    plat::Device::current().network = 1;
    plat::Device::changed();
    QCOMPARE(controller->vudirERer()->getAtomByVaName("NEWS")->getContentString(false), "open, PUSH a$b, network 1");
}

void tst_ModelViewController::screenStaysOnForAScript()
{
    FormBench bench;
    sample::Form form("Film");
    form.script.text = "on 96() { form.843 = true; }";
    ModelViewController *controller = bench.show(form);
    controller->vudirERer()->onCallMsgHandler(96, {});
    QVERIFY(plat::Device::current().screenStaysOn);
    // Another screen now covers the form, and the form's wish to keep the screen on must rest
    // until it is in front again.
    controller->present(std::make_shared<plat::Controller>(), false);
    bench.step(1);
    QVERIFY(!plat::Device::current().screenStaysOn);
    // Called on the form, this takes away the controller that it presented and not the form
    // itself.
    controller->dismiss(false);
    bench.step(1);
    QVERIFY(plat::Device::current().screenStaysOn);
}

void tst_ModelViewController::optionMenu()
{
    FormBench bench;
    sample::Form form("Orders");
    form.add<sample::Input>("NEWS");
    for (const char *name : {"FIRST", "DISABLED", "HIDDEN", "CHIEFS", "SECOND"}) {
        auto &button = form.add<sample::Action>(name, {20, 200, 200, 60});
        button.attrib.title = name;
        button.attrib.options = sample::ActionAttrib::UseMenu;
        // Plain == on two character pointers would compare addresses, hence the QLatin1String.
        // With the user's level of 2 set below, a button of level 3 appears in the menu and one of
        // level 1 does not.
        button.attrib.docLevel = name == QLatin1String("CHIEFS") ? 1 : 3;
    }
    form.script.text = R"(DISABLED.253 = true; HIDDEN.286 = true; on SECOND.click() { NEWS.value = "second"; })";
    ModelViewController *controller = bench.show(form);
    controller->vudirERer()->appSetting()->loggedinUserData().docLevel = "2";
    controller->vudirERer()->getAtomByVaName("FIRST")->drawItem(); // drawn twice, the button stands in the menu once
    bench.tap(controller->view(), controller->scrollView()->frame().topRight() + QPointF(-20, 20));
    bench.step(1);
    QVERIFY(plat::shownAlert());
    // The script takes out DISABLED and HIDDEN, and the level takes out CHIEFS. The others keep
    // the order of the form, with the button for cancelling at the end.
    QCOMPARE(plat::shownAlert()->buttons, QStringList({"FIRST", "SECOND", "취소"}));
    // Answers count from 0, so this is "SECOND", whose click handler then writes to NEWS.
    plat::answer(1);
    bench.step(1);
    QCOMPARE(controller->vudirERer()->getAtomByVaName("NEWS")->getContentString(false), "second");
}

void tst_ModelViewController::touchOnThePageStartsAnimations()
{
    FormBench bench;
    sample::Form form("Story");
    form.add<sample::Input>("ENDED");
    form.script.text = "on 36(name) { ENDED.value = name; }";
    form.versions["_Animation"] = 99;
    form.animations.push_back([](sample::Archive &archive) { // a series of no widgets, which ends at once
        // The values are read back in the order in which they are written, so adding, dropping or
        // swapping one shifts the meaning of those after it.
        archive.int32(0).int32(16).int32(6).text("ENDED").int32(0).int32(11).text("").int32(0);
        archive.int32(0).int32(0).int32(1).boolean(false).boolean(false).int32(-1).text("");
    });
    ModelViewController *controller = bench.show(form);
    const CAtom *ended = controller->vudirERer()->getAtomByVaName("ENDED");
    // Still empty, so showing the form has not started the animation by itself.
    QCOMPARE(ended->getContentString(false), "");
    bench.tap(&bench.screen(), {200, 400});
    // Checked without a further step: the series has to start and end, and its handler has to run,
    // within the tap.
    QCOMPARE(ended->getContentString(false), "7");
}

static const TestCase s_case = testCase<tst_ModelViewController>();

#include "tst_ModelViewController.moc"
