#include "platform/drawing/Drawing.h"
#include "samples/writer/Gif.h"
#include "support/TestCase.h"

#include <QAbstractTextDocumentLayout>
#include <QBuffer>
#include <QDirIterator>
#include <QImageWriter>
#include <QPainter>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTest>
#include <QTextDocument>

#include <ctime>

namespace {

// The first and the last row with ink.
QPair<int, int> inkedRows(const QImage &image)
{
    QPair<int, int> rows(-1, -1);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qAlpha(image.pixel(x, y)) > 100) {
                rows.first = rows.first < 0 ? y : rows.first;
                rows.second = y;
            }
    return rows;
}

} // namespace

// Pictures and texts: what widgets draw with.
class tst_Drawing : public QObject
{
    Q_OBJECT

private slots:
    void linesAreEquallyHigh_data();
    void linesAreEquallyHigh();
    void measuredTextFitsItsSize();
    void styledTextStandsWherePlainTextDoes();
    void tightBoxes();
    void endlessTextsShowInTime();
    void fontsOfForms();
    void noFontTakesThePlaceOfTheSystems();
    void delaysOfAnimatedPictures();
    void framesEndAtTheirLimit();
    void largestSize_data();
    void largestSize();
    void partOfAPhoto_data();
    void partOfAPhoto();
    void samePixelsGiveTheSameFile();
    void capsKeepTheirSize();
    void unreadableInput();
    void drawingsBringNoFiles();
    void formats_data();
    void formats();
    void hugePicturesStayClosed();
};

void tst_Drawing::linesAreEquallyHigh_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<double>("width");
    QTest::addColumn<int>("lines");
    QTest::newRow("Latin") << "Total" << 0.0 << 1;
    QTest::newRow("Korean") << "합계" << 0.0 << 1;
    QTest::newRow("nothing") << "" << 0.0 << 1;
    QTest::newRow("every kind of line break") << "a\nb\r\nc\rd" << 0.0 << 4;
    QTest::newRow("wrapped at words") << "Sales Sales Sales" << 60.0 << 3;
    QTest::newRow("a word wider than the box is broken") << "Salessalessales" << 60.0 << 3;
}

void tst_Drawing::linesAreEquallyHigh()
{
    QFETCH(QString, text);
    QFETCH(double, width);
    QFETCH(int, lines);
    for (const QFont &font : {plat::systemFont(20), plat::fontNamed("Arial", 20), plat::systemFont(20, plat::Bold)}) {
        const QSizeF size = plat::textSize(text, font, {width, 0});
        QCOMPARE(size.height(), 24.0 * lines);
        QVERIFY(width == 0 || size.width() <= width);
    }
}

void tst_Drawing::measuredTextFitsItsSize()
{
    for (const QString &text :
         {QStringLiteral("거래처 이름"), QStringLiteral("W.A. Toy, Ltd."), QStringLiteral("1,234.50")}) {
        const QFont font = plat::systemFont(13);
        const QSizeF size = plat::textSize(text, font);
        QCOMPARE(plat::textSize(text, font, {size.width(), 0}), size); // does not wrap in a box of its own size
    }
}

void tst_Drawing::styledTextStandsWherePlainTextDoes()
{
    const QFont font = plat::systemFont(17);
    const QString text = QStringLiteral("Height 높이\nsecond line, long enough to wrap");
    const auto document = plat::styled(text, font);
    document->setTextWidth(120);
    const QSizeF size = plat::textSize(text, font, {120, 0});
    QCOMPARE(document->size().height(), size.height());

    const auto plain = plat::drawn({120, size.height()}, [&](QPainter &painter) {
        painter.setFont(font);
        plat::drawText(painter, {0, 0, 120, size.height()}, text, Qt::AlignLeft | Qt::AlignTop);
    });
    const auto rich = plat::drawn({120, size.height()}, [&](QPainter &painter) { document->drawContents(&painter); });
    QCOMPARE(inkedRows(plain), inkedRows(rich));
    QCOMPARE(plain, rich);
}

void tst_Drawing::tightBoxes()
{
    const auto rows = [](double height, const QString &text, Qt::Alignment align) {
        return inkedRows(plat::drawn(
            {100, 100},
            [&](QPainter &painter) {
                painter.setFont(plat::systemFont(20));
                plat::drawText(painter, {0, 30, 100, height}, text, align);
            },
            1));
    };
    const auto centred = rows(10, "H", Qt::AlignVCenter); // lower than a line: still shown, around the same middle
    QVERIFY(qAbs((centred.first + centred.second) / 2 - 35) <= 2);
    QVERIFY(rows(30, "H\nH\nH", Qt::AlignTop).second < 54); // the lines that have no room are left out
}

// Another user may have written them.
void tst_Drawing::endlessTextsShowInTime()
{
    const std::clock_t start = std::clock();
    const QSizeF size = plat::textSize(QString(600'000, u'가'), plat::systemFont(17), {300, 0});
    QVERIFY(size.width() <= 300 && size.height() > 600'000);
    const QImage accents = plat::drawn({300, 20}, [](QPainter &painter) {
        plat::drawText(painter, {0, 0, 300, 20}, 'a' + QString(5'000'000, QChar(0x301)), Qt::AlignLeft);
    });
    QVERIFY(inkedRows(accents).second > 0);
    QVERIFY((std::clock() - start) / CLOCKS_PER_SEC < 10);
}

void tst_Drawing::fontsOfForms()
{
    QCOMPARE(plat::fontNamed("No Such Font", 15), plat::systemFont(15));
    QVERIFY(plat::facesOf("No Such Font").isEmpty());
    QVERIFY(plat::facesOf("Arial").contains("Bold"));
    QVERIFY(plat::textSize("iiii", plat::fontNamed("Arial", 20)).width() <
            plat::textSize("iiii", plat::systemFont(20)).width());
    QVERIFY(plat::addFonts({TEST_DATA "/missing.ttf"}).isEmpty());
}

// A font has names in several languages. One that only its second name tells of still comes in place of another.
void tst_Drawing::noFontTakesThePlaceOfTheSystems()
{
    QString serif;
    for (const QString &folder : QStandardPaths::standardLocations(QStandardPaths::FontsLocation)) {
        for (QDirIterator file(folder, {"LiberationSerif-Regular.ttf"}, QDir::Files, QDirIterator::Subdirectories);
             file.hasNext();)
            serif = file.next();
    }
    QFile file(serif);
    QVERIFY(file.open(QFile::ReadOnly));
    const QByteArray bytes = file.readAll();
    const QFont system = plat::systemFont(20);
    const double width = plat::textSize("₩1,000 wide", system).width();
    const QTemporaryDir folder;
    for (const QByteArray name : {"Noto Sans CJK KR", "Letters of a Bok"}) {
        QFile book(folder.filePath(name + ".ttf"));
        QVERIFY(book.open(QFile::WriteOnly));
        book.write(QByteArray(bytes).replace("Liberation Serif", name));
        book.close();
        const QList<int> fonts = plat::addFonts({serif, book.fileName()});
        QCOMPARE(fonts.size(), name.startsWith("Letters") ? 2 : 1);
        QCOMPARE(plat::textSize("₩1,000 wide", system).width(), width);
        for (const int font : fonts)
            plat::removeFont(font);
    }
}

void tst_Drawing::delaysOfAnimatedPictures()
{
    const plat::Frames frames = plat::frames(sample::gif({0, 1, 50, 300}));
    QCOMPARE(frames.images.size(), 4);
    QCOMPARE(frames.seconds, QList<double>({0, 0.01, 0.5, 3}));
    const plat::Frames cut = plat::frames(sample::gif({7, 7}).chopped(12));
    QCOMPARE(cut.images.size(), cut.seconds.size());
}

void tst_Drawing::framesEndAtTheirLimit()
{
    QByteArray bytes = sample::gif(QList<int>(20, 5), {1, 1});
    bytes.replace(6, 4, QByteArray("\0\x08\0\x08", 4)); // on a ground of 2048 x 2048: 16 MB for each frame
    QTest::ignoreMessage(QtWarningMsg, "An animated picture is too large: it ends after 16 frames");
    const plat::Frames frames = plat::frames(bytes);
    QCOMPARE(frames.images.size(), 16);
    QCOMPARE(frames.seconds.size(), 16);
}

void tst_Drawing::largestSize_data()
{
    QTest::addColumn<bool>("isTurned");
    QTest::addColumn<QSize>("largest");
    QTest::addColumn<QSize>("size");
    QTest::newRow("the shape stays") << false << QSize(100, 100) << QSize(100, 25);
    QTest::newRow("nothing grows") << false << QSize(900, 900) << QSize(400, 100);
    QTest::newRow("a photo has enough pixels") << false << QSize(101, 101) << QSize(150, 37);
    QTest::newRow("no photo is smaller than an eighth") << false << QSize(2, 2) << QSize(50, 12);
    QTest::newRow("it is the upright picture that fits") << true << QSize(50, 200) << QSize(50, 200);
}

void tst_Drawing::largestSize()
{
    QFETCH(bool, isTurned);
    QFETCH(QSize, largest);
    QBuffer file;
    QImageWriter writer(&file, "jpg");
    if (isTurned)
        writer.setTransformation(QImageIOHandler::TransformationRotate90);
    QVERIFY(writer.write(plat::drawn(
        {400, 100}, [](QPainter &) {}, 1, true)));
    QTEST(plat::decoded(file.data(), largest).size(), "size");
}

void tst_Drawing::partOfAPhoto_data()
{
    QTest::addColumn<int>("turn");
    for (int turn = 0; turn < 8; ++turn)
        QTest::addRow("held in way %d", turn) << turn;
}

void tst_Drawing::partOfAPhoto()
{
    QFETCH(int, turn);
    QImage photo(160, 80, QImage::Format_RGB32);
    for (int x = 0; x < photo.width(); ++x)
        for (int y = 0; y < photo.height(); ++y)
            photo.setPixelColor(x, y, QColor(x, 2 * y, 0));
    QBuffer file;
    QImageWriter writer(&file, "jpeg");
    writer.setQuality(100);
    writer.setTransformation(QImageIOHandler::Transformations(turn));
    QVERIFY(writer.write(photo));

    const QRect part(20, 10, 30, 40);
    const QImage whole = plat::decoded(file.data()).copy(part), alone = plat::decoded(file.data(), {}, part);
    QCOMPARE(alone.size(), part.size());
    for (const QPoint at : {QPoint(2, 2), QPoint(27, 2), QPoint(2, 37)}) {
        const QColor expected = whole.pixelColor(at), shown = alone.pixelColor(at);
        QVERIFY(qAbs(expected.red() - shown.red()) < 5 && qAbs(expected.green() - shown.green()) < 5);
    }
}

void tst_Drawing::samePixelsGiveTheSameFile()
{
    QImage image(3, 2, QImage::Format_RGB32);
    image.fill(QColor(10, 200, 30));
    const QByteArray bytes = plat::png(image);
    QImage other = image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    other.setDotsPerMeterX(11811);
    other.setText("Title", "from elsewhere");
    QCOMPARE(plat::png(other), bytes);
    QCOMPARE(plat::png(plat::decoded(bytes)), bytes);
    other.setPixelColor(1, 1, Qt::red);
    QVERIFY(plat::png(other) != bytes);

    QImage clear(8, 8, QImage::Format_ARGB32);
    clear.fill(Qt::transparent);
    QVERIFY(plat::decoded(plat::jpeg(clear, 0.9)).pixelColor(4, 4).lightness() > 250); // on white, not on black
}

void tst_Drawing::capsKeepTheirSize()
{
    // Red cap of 2 points, one blue point, green rest of 3 points.
    const QImage image = plat::drawn({6, 4}, [](QPainter &painter) {
        painter.fillRect(QRectF(0, 0, 2, 4), Qt::red);
        painter.fillRect(QRectF(2, 0, 1, 4), Qt::blue);
        painter.fillRect(QRectF(3, 0, 3, 4), Qt::green);
    });
    const auto colours = [&](const plat::Picture &picture, double width) {
        const QImage drawn = plat::drawn(
            {width, 10},
            [&](QPainter &p) {
                picture.paint(p, {0, 0, width, 10});
            },
            1);
        QString letters;
        for (int x = 0; x < drawn.width(); ++x) {
            const QColor colour = drawn.pixelColor(x, 5);
            letters += colour.red() > 200 ? 'r' : colour.blue() > 200 ? 'b' : colour.green() > 200 ? 'g' : '?';
        }
        return letters;
    };
    QCOMPARE(colours({image, 2, 0}, 12), "rrbbbbbbbggg");
    QCOMPARE(colours({image, 2, 1}, 5), "rrggg");
    QCOMPARE(colours({image}, 12).count('g'), 6); // no caps: all stretches
}

void tst_Drawing::unreadableInput()
{
    QVERIFY(plat::decoded("no picture").isNull());
    QVERIFY(plat::decoded({}).isNull());
    QVERIFY(plat::frames("GIF89a").images.isEmpty());
    QVERIFY(plat::png({}).isEmpty());
    QVERIFY(plat::jpeg({}, 1).isEmpty());
    QVERIFY(plat::drawn({0, 0}, [](QPainter &) {}).isNull());
}

// The picture of an app could show one of the user, and a script could save it with the screen.
void tst_Drawing::drawingsBringNoFiles()
{
    const QTemporaryDir folder;
    QImage red(8, 8, QImage::Format_RGB32);
    red.fill(Qt::red);
    QVERIFY(red.save(folder.filePath("red.png")));
    const QByteArray svg = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                           "width='8' height='8'><image width='8' height='8' xlink:href='" +
                           folder.filePath("red.png").toUtf8() + "'/></svg>";
    QVERIFY(plat::decoded(svg).isNull());
    QVERIFY(plat::frames(svg).images.isEmpty());
}

void tst_Drawing::formats_data()
{
    QTest::addColumn<bool>("isRead");
    for (const char *format : {"jpeg", "png", "bmp", "tiff", "webp", "ico"})
        QTest::newRow(format) << true;
    QTest::newRow("ppm") << false; // as any that no app needs
}

void tst_Drawing::formats()
{
    QFETCH(bool, isRead);
    QBuffer file;
    QVERIFY(QImageWriter(&file, QTest::currentDataTag()).write(QImage(16, 8, QImage::Format_RGB32)));
    const QSize size = isRead ? QSize(16, 8) : QSize();
    QCOMPARE(plat::decoded(file.data()).size(), isRead ? size : QSize(0, 0));
    QCOMPARE(plat::sizeOf(file.data()), size);
}

void tst_Drawing::hugePicturesStayClosed()
{
    QByteArray photo = plat::jpeg(QImage(16, 16, QImage::Format_RGB32), 1);
    const qsizetype sides = photo.indexOf("\xff\xc0") + 5;
    QVERIFY(sides > 5);
    photo.replace(sides, 4, "\x61\xa8\x61\xa8"); // 25,000 points each
    QVERIFY(plat::decoded(photo, {100, 100}).isNull());
    QVERIFY(plat::sizeOf(photo).isEmpty());
}

static const TestCase s_case = testCase<tst_Drawing>();

#include "tst_Drawing.moc"
