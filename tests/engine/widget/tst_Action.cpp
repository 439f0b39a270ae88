/*
 * Puts buttons with different looks on one form, presses one of them and saves the screen as a
 * PNG. The sample form is filled first and then moved into TestForm, so every attribute has to be
 * set before that move. The one check is that the output file opens; the looks themselves are for
 * whoever views the picture.
 */
#include "engine/widget/Action.h"
#include "platform/Drawing.h"
#include "samples/Files.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QFile>
#include <QTest>

class tst_Action : public QObject
{
    Q_OBJECT

private slots:
    void looks();
};

void tst_Action::looks()
{
    sample::Form form("Buttons");
    const int face = form.gdi.add(sample::Picture{sample::readFile("hello/face.png"), "face.png"});
    const int font = form.gdi.add(sample::TextFont{{"", 16}});
    int row = 0;
    int column = 0;
    // Fills a grid of three columns, names each button after its row and column, and returns its
    // attributes so that the caller can change a single one.
    const auto add = [&](const QString &title) -> sample::ActionAttrib & {
        auto &button = form.add<sample::Action>(QStringLiteral("B%1%2").arg(row).arg(column),
                                                QRect(20 + column * 150, 20 + row * 90, 140, 80));
        button.attrib.title = title;
        button.attrib.fontKey = font;
        button.attrib.backColor = sample::argb(200, 225, 255);
        if (++column == 3) {
            column = 0;
            ++row;
        }
        return button.attrib;
    };
    add("Plain");
    add("No colour").backColor = -1;
    add("Border").borderStyle = 1;
    add("Disabled").flags = sample::Attrib::Disabled;
    add("Pressed");
    add("A long title that needs several lines");
    for (int align : {1, 2, 4, 16, 32, 64, 256, 512, 1024})
        add(QString::number(align)).contentAlign = align;
    for (int place = 0; place < 4; ++place) {
        auto &attrib = add(QStringLiteral("Icon %1").arg(place));
        attrib.options = sample::ActionAttrib::IconButton;
        attrib.iconKey = face;
        attrib.iconAlign = place;
        attrib.iconMargin = 8;
    }
    add("Picture").imageKey = face;
    add("Rounded").borderRadius = 30;

    TestForm test(std::move(form));
    for (CAtom *atom : *test.document->getOrderAtom())
        atom->setRunmode();
    test.bench.step();
    // B11 is row 1, column 1: the fifth button added, titled "Pressed".
    const plat::View *pressed = test.find<Action>("B11")->Button();
    plat::Screen::press(pressed->map({10, 10}, nullptr));
    // Another step before the picture is taken, so that the press can show in it.
    test.bench.step();
    QFile file("/tmp/w4-buttons.png");
    QVERIFY(file.open(QIODevice::WriteOnly));
    file.write(plat::png(plat::Screen::picture()));
}

static const TestCase s_case = testCase<tst_Action>();
#include "tst_Action.moc"
