/*
 * Builds a scene of shapes and, below it, three groups of buttons that animate them. Stage adds
 * the widgets and keeps count of the rows, so headings and buttons must be added in the order in
 * which they appear. Each button appends its animations to the form's one list, and the links
 * between them rest on their positions there. The small helpers timed() and andBack() adjust an
 * animation before it is handed over.
 */
#include "samples/gallery/Motion.h"

#include "samples/widgets/Shapes.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

constexpr int night = argb(24, 33, 62), ink = argb(40, 48, 74), grey = argb(110, 118, 140), white = argb(255, 255, 255);
constexpr int coral = argb(255, 122, 104), teal = argb(64, 208, 190), gold = argb(255, 205, 84);
// The centre of the ball, not its corner. The paths begin here as well, so moving the ball moves
// their start with it.
constexpr QPoint ballPlace(70, 380);

// Lays the buttons out in rows of three, and numbers the animations that they start.
class Stage
{
public:
    // Only a reference is kept, so the form has to outlive the stage.
    explicit Stage(Form &form) : m_form(form) {}

    // Returns the widget in the form, so that the caller can go on to set what only some shapes
    // have, such as the arcs of a RoundSquare.
    template <class Shape> Shape &shape(const QString &name, const QRect &rect, int color)
    {
        auto &shape = m_form.add<Shape>(name, rect);
        shape.attrib.brushFill = true;
        shape.attrib.brushKey = m_form.gdi.add(Brush{color});
        shape.attrib.alignment = 1;
        return shape;
    }
    void write(SquareAttrib &shape, const QString &text, float size, int color)
    {
        shape.title = text;
        shape.fontKey = m_form.gdi.add(TextFont{{"굴림체", size}, color});
    }
    void heading(const QString &text, int buttonColor);
    // The animations run on the target one after another.
    void button(const QString &caption, const QString &target, QList<Animation> animations);

private:
    Form &m_form;
    // The top of the next heading or, once that is placed, of its first row of buttons. It starts
    // 10 below the sky, which ends at 20 + 410 = 430.
    int m_top = 440;
    int m_buttons = 0; // below the heading
    int m_color = white;
};

// Moves past the rows of the group before, rounding up: 6 buttons give 8 / 3 = 2 rows, or 124, and
// none give 0. So the first heading leaves m_top at 482, and the second starts from 606. The
// widget is named after the first word, as in "GOING", so first words must differ.
void Stage::heading(const QString &text, int buttonColor)
{
    m_top += (m_buttons + 2) / 3 * 62;
    write(m_form.add<Square>(text.section(' ', 0, 0).toUpper(), {22, m_top + 6, 436, 34}).attrib, text, 16, grey);
    m_top += 42;
    m_buttons = 0;
    m_color = buttonColor;
}

void Stage::button(const QString &caption, const QString &target, QList<Animation> animations)
{
    const QString name = caption.toUpper();
    // The count before this button gives its place: with 3 buttons already there, the fourth gets
    // column 0 and row 1, at x = 20 and 62 below the first row.
    auto &button = m_form.add<Action>(name, {20 + m_buttons % 3 * 150, m_top + m_buttons / 3 * 62, 140, 52}).attrib;
    ++m_buttons;
    button.title = caption;
    button.backColor = m_color;
    button.foreColor = ink;
    button.fontKey = m_form.gdi.add(TextFont{{"굴림체", 18}, ink});
    button.borderRadius = 12;

    int trigger = Animation::Tap;
    for (Animation &animation : animations) {
        // The number is the animation's index in the form's list, so it has to be read before the
        // push_back() below. Fly gets 0 and 1, Drift gets 2 and 3. The very first animation has -1
        // as its previous one.
        animation.number = int(m_form.animations.size());
        animation.previous = animation.number - 1;
        // exchange() hands out the old value and stores After, so the first animation waits for
        // the tap and the others follow the one before.
        animation.trigger = std::exchange(trigger, Animation::After);
        animation.triggerWidget = name;
        animation.target = target;
        m_form.animations.push_back(animation);
    }
}

// Takes a copy and returns it, so calls can be nested, as in andBack(timed(resize(160), 600)).
Animation timed(Animation animation, int milliseconds, int runs = 1)
{
    animation.speed = milliseconds;
    animation.playCount = runs;
    return animation;
}

Animation andBack(Animation animation)
{
    animation.reverse = true;
    return animation;
}

// The sky is added first, so that it lies behind the rest.
void addScene(Stage &stage)
{
    auto &sky = stage.shape<RoundSquare>("SKY", {20, 20, 440, 410}, night);
    sky.arcWidth = sky.arcHeight = 24;
    // Counted up before use, so the names run from STAR1 to STAR7.
    int count = 0;
    for (const QPoint star : {QPoint(60, 60), {150, 96}, {236, 48}, {300, 104}, {66, 190}, {420, 215}, {210, 340}})
        stage.shape<Oval>(QStringLiteral("STAR%1").arg(++count), {star, QSize(5, 5)}, argb(170, 184, 226));

    stage.shape<Oval>("SUN", {356, 52, 72, 72}, gold);
    // The needle's foot lies in the middle of the pivot: both are centred on x = 410, and 300 + 92
    // = 380 + 12 = 392.
    stage.shape<Square>("NEEDLE", {407, 300, 6, 92}, white);
    stage.shape<Oval>("PIVOT", {398, 380, 24, 24}, gold);
    auto &card = stage.shape<RoundSquare>("CARD", {140, 160, 200, 130}, coral);
    card.arcWidth = card.arcHeight = 20;
    stage.write(card.attrib, "Motion", 36, white);
    // Half of 52 is taken off each way, so that the ball's centre lies on ballPlace.
    auto &ball = stage.shape<Oval>("BALL", {ballPlace - QPoint(26, 26), QSize(52, 52)}, teal);
    stage.write(ball.attrib, "▶", 22, ink);
}

} // namespace

Form motionForm()
{
    constexpr auto in = Animation::Appear, out = Animation::Disappear;
    Form form("Motion");
    form.fillScreen();
    form.versions["_Animation"] = 113;
    form.page().look.color = argb(245, 246, 251);
    Stage stage(form);
    addScene(stage);

    // Each button leaves the shapes as it found them.
    stage.heading("Going and coming", argb(255, 219, 212));
    // The way out comes before the way in, so that the card is there again at the end.
    stage.button("Fly", "CARD", {fly(out, Way::Right), fly(in, Way::Left)});
    stage.button("Drift", "CARD", {fly(out, Way::Above, 90, true), fly(in, Way::Below, 90, true)});
    stage.button("Fade", "CARD", {fade(out), fade(in)});
    stage.button("Wipe", "CARD", {spread(out, Edge::Left), spread(in, Edge::Top)});
    stage.button("Box", "CARD", {rectangle(out), rectangle(in)});
    stage.button("Flicker", "SUN", {timed(flicker(), 400, 4)});

    stage.heading("In place", argb(255, 238, 190));
    // Growing would leave the card larger, so it is run in reverse too. A full turn of 360
    // degrees, below, needs no way back.
    stage.button("Grow", "CARD", {andBack(timed(resize(160), 600))});
    stage.button("Squash", "CARD", {andBack(timed(resize(40, Axis::Height), 300, 2))});
    stage.button("Turn", "CARD", {timed(rotate(360), 1200)});
    stage.button("Flip", "CARD", {timed(flip(), 2400)});
    stage.button("Tumble", "CARD", {timed(flip(false), 2400)});
    stage.button("Swing", "NEEDLE", {timed(metronome(0, 50, 7, true), 500, 3)});

    stage.heading("Along a path", argb(200, 241, 234));
    stage.button("Line", "BALL", {andBack(straightPath(ballPlace, {330, 380}))});
    stage.button("Away", "BALL", {andBack(straightPath(ballPlace, {300, 70}, {.endSize = 30}))});
    // The first and last points are the same, so the ball comes home without andBack().
    const QList<QPoint> loop{ballPlace, {300, 380}, {400, 330}, {410, 230}, {420, 60},
                             {60, 20},  {55, 230},  {52, 330},  {40, 380},  ballPlace};
    stage.button("Loop", "BALL", {timed(customPath(loop, true, true), 1500)});
    addCloseButton(form);
    colourMargins(form);
    return form;
}

} // namespace sample
