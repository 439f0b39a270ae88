/*
 * Builds the story page: an English and a Korean text that are read aloud with timed words, a
 * hint, and a question that turns into its answer when clicked. The widgets stand in one column,
 * and a text that changes its height moves the ones below it. That works by name, through the
 * lists given to pushDown, so a renamed or added widget has to be put right in the lists of the
 * texts above it. The picture at the bottom is painted here and stored as a PNG.
 */
#include "samples/bees/Story.h"

#include "samples/widgets/Decorations.h"
#include "samples/widgets/EBookTexts.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>

namespace sample::beebook {

namespace {

constexpr int Amber = argb(196, 116, 8);

// Uses the painter's present pen for the petals, so the caller switches the pen off. The stem
// comes first and the heart last, because each part covers the one before.
void drawFlower(QPainter &painter, QPointF middle, int color)
{
    painter.fillRect(QRectF(middle.x() - 2, middle.y(), 4, 130), QRgb(Leaf));
    painter.setBrush(QColor(QRgb(color)));
    // Six petals, 60 degrees apart, with their middles on a circle of radius 14.
    for (int petal = 0; petal < 6; ++petal)
        painter.drawEllipse(middle + QLineF::fromPolar(14, petal * 60).p2(), 9, 9);
    painter.setBrush(QColor(QRgb(Honey)));
    painter.drawEllipse(middle, 8, 8);
}

QByteArray meadow()
{
    // Three times the 400 by 130 of the MEADOW widget. With the scale of 3 below, the drawing can
    // use the widget's own measures.
    QImage image(1200, 390, QImage::Format_RGB32);
    image.fill(QRgb(Sky));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(3, 3);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(QRgb(Leaf)));
    // Reaches from 100 to 190 in height, but the picture ends at 130, so just the top of the
    // ellipse shows, as a hill.
    painter.drawEllipse(QRectF(-60, 100, 520, 90));
    // The remainder makes the heights uneven: 0, 17, 4, 21, 8 and 25 are added to 44. A stem of
    // 130 runs past the lower edge from any of them.
    for (int i = 0; i < 6; ++i)
        drawFlower(painter, {40.0 + 64 * i, 44.0 + i * 17 % 30}, i % 2 ? Cream : Petal);
    // The painter has to let go of the image before it is saved.
    painter.end();
    QBuffer file;
    image.save(&file, "PNG");
    return file.data();
}

// What follows moves by as much as the text is longer or shorter than its place.
void pushDown(EBookTextAttrib &text, const QStringList &followers)
{
    text.boundStyle = 1;
    for (const QString &name : followers)
        text.boundsStatus.push_back(std::make_shared<BoundsStatus>(name, BoundsStatus::MoveDown));
}

// The spoken words are timed on the plain text of the runs, joined with nothing between them.
// Spaces therefore belong inside the runs: "Mina " and "the bee" need the one after the name,
// while the Korean particle follows its name directly.
EBookTextAttrib &addReadAlong(Form &form, const QString &name, const QRect &rect, const QList<RtfRun> &runs,
                              int speaker)
{
    QString text;
    for (const RtfRun &run : runs)
        text += run.text;
    auto &attrib = form.add<EBookText>(name, rect).attrib;
    attrib.rtf = rtf(runs);
    attrib.timeWords(text, speaker == VoiceInfo::Korean ? 0.64 : 0.3);
    attrib.voice = VoiceInfo::speech({}, speaker);
    return attrib;
}

void addNote(Form &form)
{
    auto &note = form.add<EBookText>("NOTE", {40, 540, 400, 30}).attrib;
    note.rtf = rtf("Why do bees visit flowers?", 15, Bark, RtfAlign::Centre);
    note.brushFill = true;
    note.brushKey = form.gdi.add(Brush{Wax});
    note.penKey = form.gdi.add(Pen{Honey, 2, 2});
    // The answer set by the script is longer than the question, so the picture has to give way.
    pushDown(note, {"MEADOW"});
    auto &picture = form.add<DecorImage>("MEADOW", {40, 586, 400, 130}).attrib;
    picture.imageKey = form.gdi.add(Picture{meadow(), "meadow.png"});
    picture.imagePath = "meadow.png";
}

} // namespace

void addStory(BeesBook &book)
{
    Form form = page("The first day of spring");
    auto &english =
        addReadAlong(form, "ENGLISH", {31, 172, 418, 160},
                     {{"Mina ", 22, Amber, true},
                      {"the bee wakes up in her warm hive. She shakes her wings and flies out to find the ", 17, Bark},
                      {"first flower ", 17, Petal, true},
                      {"of the year.", 17, Bark}},
                     VoiceInfo::English);
    // Names all four widgets below, not just the next one. They are added later, so these names
    // have to match the ones used there.
    pushDown(english, {"KOREAN", "HINT", "NOTE", "MEADOW"});
    auto &korean = addReadAlong(form, "KOREAN", {31, 340, 418, 130},
                                {{"꿀벌 ", 17, Bark},
                                 {"미나", 22, Amber, true},
                                 {"가 따뜻한 벌집에서 깨어나요. 날개를 털고 올해의 ", 17, Bark},
                                 {"첫 꽃", 17, Petal, true},
                                 {"을 찾아 날아가요.", 17, Bark}},
                                VoiceInfo::Korean);
    pushDown(korean, {"HINT", "NOTE", "MEADOW"});
    korean.palette = 2;
    form.add<EBookText>("HINT", {40, 480, 400, 40}).attrib.rtf =
        rtf({{"Tap", 14, Leaf, true, false, true}, {" a text or the question.", 14, Leaf}});
    addNote(form);
    form.script.text = R"(
        on NOTE.click() {
            NOTE.value = "They drink the nectar, and carry pollen from one flower to the next. " &
                "That is how apples and cherries begin to grow.";
        }
    )";
    book.add(std::move(form), {"tap ENGLISH", "tap NOTE"});
}

} // namespace sample::beebook
