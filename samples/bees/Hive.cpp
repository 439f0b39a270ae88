/*
 * Builds a page of figures with texts in them: balloons around a bee, a cell, two arrows and a
 * star. addFigure() gives them a common outline and style and returns the attributes, in which the
 * caller sets what only that shape needs. The star is moved by an animation that finds it by name.
 */
#include "samples/bees/Hive.h"

#include "samples/bees/Drawings.h"
#include "samples/widgets/EBookFigures.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/writer/Animation.h"

namespace sample::beebook {

namespace {

using Figure = EBookFigureAttrib;

constexpr int White = argb(255, 255, 255);

Figure &addFigure(Form &form, const QString &name, int type, const QRect &rect, int color, const QString &text = {},
                  const QMargins &margins = {})
{
    auto &figure = form.add<EBookFigure>(name, rect);
    figure.textMargins = margins;
    Figure &attrib = figure.attrib;
    attrib.type = type;
    attrib.brushFill = attrib.penFill = true;
    attrib.brushKey = form.gdi.add(Brush{color});
    attrib.penKey = form.gdi.add(Pen{Bark, 0, 2});
    // Without a text the figure gets no rtf at all.
    if (!text.isEmpty())
        attrib.rtf = rtf(text, 12, Bark, RtfAlign::Centre);
    return attrib;
}

void addBalloons(Form &form)
{
    form.add<EBookSingleImage>("BEE", {175, 320, 130, 130}).attrib.entries = {{.key = drawBee(form)}};
    const QString greeting = "Welcome to our hive! Tap me.";
    Figure &hello = addFigure(form, "HELLO", Figure::RoundBalloon, {40, 180, 190, 100}, White, greeting, {8, 4, 8, 4});
    // The tip counts from the corner of the figure and may lie outside it. Here it is at 175, 305
    // on the page, just above the bee, which starts at 320. A negative value, as for KOREAN below,
    // points above the balloon.
    hello.tip = {135, 125};
    // Text and voice come from one variable, so that the balloon says what it shows.
    hello.voice = VoiceInfo::speech(greeting);
    addFigure(form, "DREAM", Figure::Cloud, {250, 170, 190, 120}, Sky, "Flowers…", {30, 25, 25, 25}).tip = {25, 130};
    const QString korean = "안녕, 친구야!";
    Figure &hi = addFigure(form, "KOREAN", Figure::OvalBalloon, {265, 470, 175, 80}, White, korean, {10, 10, 10, 10});
    hi.tip = {15, -25};
    hi.voice = VoiceInfo::speech(korean, VoiceInfo::Korean);
    // A hexagon that fills the 102 by 89 of its rectangle. The last point repeats the first to
    // close the outline.
    addFigure(form, "CELL", Figure::Free, {50, 440, 102, 89}, Wax, "Cell").points = {
        {26, 0}, {76, 0}, {102, 45}, {76, 89}, {26, 89}, {0, 45}, {26, 0}};
}

} // namespace

void addHive(BeesBook &book)
{
    Form form = page("In the hive");
    addBalloons(form);
    // The wide margin of 25 is on the side of the arrowhead, on the right here and on the left for
    // OUT, which keeps the text on the shaft.
    Figure &in = addFigure(form, "IN", Figure::ArrowRight, {40, 590, 170, 80}, Wax, "Nectar in", {0, 20, 25, 20});
    in.head = {100, 0};
    in.shaft = {0, 14};
    Figure &out = addFigure(form, "OUT", Figure::ArrowLeft, {40, 690, 170, 80}, Sky, "Bees out", {25, 20, 0, 20});
    out.head = {38, 0};
    out.shaft = {0, 14};
    addFigure(form, "STAR", Figure::Star, {235, 580, 205, 195}, Honey, "Honey!", {40, 75, 40, 45}).innerRadius = 0.62;

    Animation wave = textWave(6);
    wave.target = "STAR";
    wave.trigger = Animation::FormOpens;
    wave.speed = 200;
    form.animations.push_back(wave);
    book.add(std::move(form), {"tap HELLO"});
}

} // namespace sample::beebook
