/*
 * Opens a form with a search widget inside the test's own process, works down to the field for the
 * search value and checks that the keyboard does not cover it. The same steps run once for an
 * upright form and once for one on its side.
 */
#include "engine/widget/CAtom.h"
#include "platform/controls/TextBox.h"
#include "platform/scroll/Table.h"
#include "samples/widgets/ListSearch.h"
#include "support/AppBench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QTest>

// A form that lies on its side, where a keyboard leaves little room.
class tst_LandscapeForm : public QObject
{
    Q_OBJECT

private slots:
    void searchValueStaysInSight_data();
    void searchValueStaysInSight();
};

void tst_LandscapeForm::searchValueStaysInSight_data()
{
    QTest::addColumn<unsigned>("flags");
    // QTest wants each value in exactly the type of its column, hence 0u and the cast below.
    QTest::newRow("upright") << 0u;
    QTest::newRow("on its side") << unsigned(sample::Frame::Horizontal);
}

void tst_LandscapeForm::searchValueStaysInSight()
{
    QFETCH(unsigned, flags);
    sample::Form form;
    form.frame.flags = flags;
    form.add<sample::Search>("FIND", {10, 10, 150, 44}).attrib.addRow(std::make_shared<sample::BrowseAtom>());
    AppBench bench;
    bench.open(form);
    // Each tap opens what the next one needs: the widget its popup, the first cell the value
    // field. The half seconds let every change finish.
    bench.tap(bench.find("FIND")->getAtomView());
    bench.step(0.5);
    // The popup's views come after those of the form, so the last one found is the one in front.
    bench.tap(viewsIn<plat::Table>(&bench.screen()).last()->cellAt(0));
    bench.step(0.5);
    bench.tap(viewsIn<plat::TextBox>(&bench.screen()).last());
    bench.step(0.5);
    const plat::TextBox *field = plat::TextBox::focused();
    QVERIFY(field);
    constexpr double toolbar = 44;
    // What is left above the keyboard and its toolbar. The field's top and bottom must both lie
    // within it.
    const double room = bench.screen().bounds().height() - plat::Device::current().keyboard - toolbar;
    QVERIFY(field->map({0, 0}, nullptr).y() >= 0);
    QVERIFY(field->map(field->bounds().bottomLeft(), nullptr).y() <= room);
}

static const TestCase s_case = testCase<tst_LandscapeForm>();
#include "tst_LandscapeForm.moc"
