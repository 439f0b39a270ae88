/*
 * Makes a small picture book out of discs, texts and buttons. Each page is built by a function of
 * its own, and moonBook() puts them together with a master that carries the background, the close
 * button and the page number. Pages paint no background themselves, so some of their drawing
 * relies on the colour of the master.
 */
#include "samples/moon/Moon.h"

#include "samples/writer/Pages.h"

namespace sample {

using namespace pages;

namespace {

// Both the background of the master and the shadow in phases(). The shadow is invisible only as
// long as the two agree.
constexpr int night = argb(22, 33, 62);
constexpr int dusk = argb(44, 60, 102);
constexpr int light = argb(250, 236, 190);
constexpr int crater = argb(230, 211, 156);
constexpr int pale = argb(190, 201, 228);
constexpr int blue = argb(82, 156, 230);

Action &addButton(Form &page, const QString &name, const QString &title, const QRect &rect)
{
    auto &button = page.add<Action>(name, rect);
    button.attrib.title = title;
    button.attrib.backColor = dusk;
    button.attrib.foreColor = light;
    button.attrib.fontKey = page.gdi.add(TextFont{{"굴림체", 16}, light});
    return button;
}

// Starts a page with heading and text, which take up the space down to 320. The caller adds its
// own widgets to the page returned.
Form chapter(const QString &title, const QString &text)
{
    Form page = emptyPage();
    addText(page, title, {40, 100, 400, 60}, 28, light, Left);
    addText(page, text, {40, 170, 400, 150}, 19, pale, Left).attrib.lineAlignment = 0; // top
    return page;
}

Form master()
{
    Form form = emptyPage();
    form.page().look.color = night;
    addText(form, "A little book of the night sky", {40, 20, 330, 44}, 13, pale, Left);
    addButton(form, "CLOSE", "✕", {396, 20, 44, 44}).attrib.action = ActionAttrib::Close;
    // This line and the next one at 850 mark off the space in which the pages put their content.
    addShape<Square>(form, {40, 76, 400, 2}, dusk);
    addShape<Square>(form, {40, 850, 400, 2}, dusk);
    addText(form, "<#> of <##>", {40, 860, 400, 44}, 14, pale).attrib.name = "NUMBER";
    return form;
}

Form cover()
{
    Form page = emptyPage();
    // These points all lie outside the moon, whose radius is 150.
    for (const QPoint star : {QPoint(62, 150), QPoint(410, 130), QPoint(430, 420), QPoint(48, 470), QPoint(150, 118)})
        addDisc(page, star, 3, pale);
    addDisc(page, {240, 330}, 150, light);
    // The craters come after the moon so that they lie on top of it.
    addDisc(page, {190, 270}, 34, crater);
    addDisc(page, {305, 350}, 24, crater);
    addDisc(page, {220, 410}, 16, crater);
    addText(page, "The Moon", {40, 540, 400, 90}, 46, light);
    addText(page, "Swipe to turn the page", {40, 640, 400, 40}, 16, pale);
    return page;
}

Form phases()
{
    Form page = chapter("Its faces", "The moon has no light of its own. As it goes round the earth, we see more or "
                                     "less of the half on which the sun shines.");
    // The number is how far the shadow is shifted sideways. At -34 it moves to the left and leaves
    // a lit crescent on the right, 34 wide at its middle.
    const std::pair<const char *, int> faces[] = {{"New", 0}, {"Waxing", -34}, {"Full", 0}, {"Waning", 34}};
    for (int i = 0; i < 4; ++i) {
        // Two columns and two rows: i = 3 gives 140 + 200 = 340 across and 420 + 220 = 640 down.
        const QPoint middle(140 + 200 * (i % 2), 420 + 220 * (i / 2));
        // The new moon is drawn in dusk, as it would vanish in the colour of the night.
        addDisc(page, middle, 60, i == 0 ? dusk : light);
        // A shadow without a shift would cover the disc entirely, so New and Full have none.
        if (faces[i].second != 0)
            addDisc(page, middle + QPoint(faces[i].second, 0), 60, night);
        addText(page, faces[i].first, {middle.x() - 80, middle.y() + 70, 160, 40}, 16, pale);
    }
    return page;
}

Form size()
{
    Form page = chapter("Its size", "Almost four moons would fit side by side across the earth. The way there is "
                                    "thirty earths long.");
    // Both discs share a scale of about 50 km to the unit: 12,742 km to 256 across, and 3,475 km
    // to 70. Change the radii together.
    addDisc(page, {170, 520}, 128, blue);
    addDisc(page, {390, 520}, 35, light);
    addText(page, "12,742 km", {70, 670, 200, 40}, 16, pale);
    addText(page, "3,475 km", {320, 670, 140, 40}, 16, pale);
    return page;
}

Form question()
{
    Form page = chapter("A question", "How many days pass from one full moon to the next?");
    addButton(page, "WEEK", "About 7", {40, 300, 400, 64});
    addButton(page, "MONTH", "About 30", {40, 380, 400, 64});
    // Empty until one of the two answers is tapped. The script finds it by this name.
    addText(page, "", {40, 470, 400, 60}, 20, light).attrib.name = "VERDICT";
    addButton(page, "AGAIN", "Read it again", {120, 740, 240, 64});
    page.script.text = R"(
        on WEEK.click() { VERDICT.value = "It takes longer than that."; }
        on MONTH.click() { VERDICT.value = "Yes: 29 and a half."; }
        on AGAIN.click() { form.200(1); } // go to page 1
    )";
    return page;
}

} // namespace

Book moonBook()
{
    Book book;
    book.frame = emptyPage().frame;
    // Must follow the line above, which replaces the whole frame together with its flags.
    book.frame.flags = Book::navigationBar;
    book.setMaster(master());
    // The order of this list is the order of the pages.
    for (Form (*page)() : {cover, phases, size, question})
        book.add(page());
    return book;
}

Package moon()
{
    return moonBook().package("moon", "The Moon");
}

} // namespace sample
