#include "samples/bees/Story.h"

#include "samples/widgets/Decorations.h"
#include "samples/widgets/EBookTexts.h"
#include "samples/writer/Wav.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>

namespace sample::beebook {

namespace {

constexpr int Amber = argb(196, 116, 8);

void drawFlower(QPainter &painter, QPointF middle, int color)
{
    painter.fillRect(QRectF(middle.x() - 2, middle.y(), 4, 130), QRgb(Leaf));
    painter.setBrush(QColor(QRgb(color)));
    for (int petal = 0; petal < 6; ++petal)
        painter.drawEllipse(middle + QLineF::fromPolar(14, petal * 60).p2(), 9, 9);
    painter.setBrush(QColor(QRgb(Honey)));
    painter.drawEllipse(middle, 8, 8);
}

QByteArray meadow()
{
    QImage image(1200, 390, QImage::Format_RGB32);
    image.fill(QRgb(Sky));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(3, 3);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(QRgb(Leaf)));
    painter.drawEllipse(QRectF(-60, 100, 520, 90));
    for (int i = 0; i < 6; ++i)
        drawFlower(painter, {40.0 + 64 * i, 44.0 + i * 17 % 30}, i % 2 ? Cream : Petal);
    painter.end();
    QBuffer file;
    image.save(&file, "PNG");
    return file.data();
}

EBookTextAttrib &addReadAlong(Form &form, const QString &name, const QRect &rect, const QList<RtfRun> &runs)
{
    QString text;
    for (const RtfRun &run : runs)
        text += run.text;
    auto &attrib = form.add<EBookText>(name, rect).attrib;
    attrib.rtf = rtf(runs);
    attrib.voice = VoiceInfo::recording(wav(attrib.timeWords(text, 0.35), 230));
    return attrib;
}

void addNote(Form &form)
{
    auto &note = form.add<EBookText>("NOTE", {40, 540, 400, 30}).attrib;
    note.rtf = rtf("Why do bees visit flowers?", 15, Bark, RtfAlign::Centre);
    note.brushFill = true;
    note.brushKey = form.gdi.add(Brush{Wax});
    note.penKey = form.gdi.add(Pen{Honey, 2, 2});
    note.boundStyle = 1;
    note.boundsStatus = {std::make_shared<BoundsStatus>("MEADOW", BoundsStatus::MoveDown)};
    auto &picture = form.add<DecorImage>("MEADOW", {40, 586, 400, 130}).attrib;
    picture.imageKey = form.gdi.add(Picture{meadow(), "meadow.png"});
    picture.imagePath = "meadow.png";
}

} // namespace

void addStory(BeesBook &book)
{
    Form form = page("The first day of spring");
    addReadAlong(form, "ENGLISH", {31, 172, 418, 160},
                 {{"Mina ", 24, Amber, true},
                  {"the bee wakes up in her warm hive. She shakes her wings and flies out to find the ", 19, Bark},
                  {"first flower ", 19, Petal, true},
                  {"of the year.", 19, Bark}});
    auto &korean = addReadAlong(form, "KOREAN", {31, 340, 418, 130},
                                {{"꿀벌 ", 19, Bark},
                                 {"미나", 24, Amber, true},
                                 {"가 따뜻한 벌집에서 깨어나요. 날개를 털고 올해의 ", 19, Bark},
                                 {"첫 꽃", 19, Petal, true},
                                 {"을 찾아 날아가요.", 19, Bark}});
    korean.voice = VoiceInfo::speech({}, VoiceInfo::Korean);
    korean.palette = 2;
    form.add<EBookText>("HINT", {40, 480, 400, 40}).attrib.rtf =
        rtf({{"Tap", 14, Leaf, true, false, true}, {" a text to hear it, or the question below.", 14, Leaf}});
    addNote(form);
    form.script.text = R"(
        on ENGLISH.1516() { SAID.value = "Now you have heard the story."; }
        on NOTE.click() {
            NOTE.value = "They drink the nectar, and carry pollen from one flower to the next. " &
                "That is how apples and cherries begin to grow.";
        }
    )";
    book.add(std::move(form), {"tap ENGLISH", "tap NOTE"});
}

} // namespace sample::beebook
