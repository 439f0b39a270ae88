/*
 * Gives the pages a common look and gathers them, with their files and steps, into one app. The
 * master holds what repeats on the pages, page() makes the sheet to build on, and add() takes it
 * over when it is finished. app() can be called more than once, as it leaves the book unchanged.
 */
#include "samples/bees/BeesBook.h"

namespace sample::beebook {

using namespace pages;

namespace {

constexpr char Title[] = "A year with the bees";

Form master()
{
    Form form = emptyPage();
    form.page().look.color = Cream;
    addText(form, Title, {40, 20, 330, 44}, 13, Bark, Left);
    addButton(form, "CLOSE", "✕", {396, 20, 44, 44}).attrib.action = ActionAttrib::Close;
    for (const int top : {76, 850})
        addShape<Square>(form, {40, top, 400, 2}, Honey);
    addText(form, "<#> of <##>", {40, 860, 400, 44}, 14, Bark).attrib.name = "NUMBER";
    return form;
}

} // namespace

Form page(const QString &title)
{
    Form form = emptyPage();
    form.versions["__CEBookAttrib"] = 115;
    // The cover passes an empty title and places a larger one itself.
    if (!title.isEmpty())
        addText(form, title, {40, 96, 400, 60}, 26, Bark, Left);
    addText(form, "", {40, 800, 400, 44}, 15, Bark).attrib.name = "SAID";
    return form;
}

Action &addButton(Form &page, const QString &name, const QString &title, const QRect &rect)
{
    auto &button = page.add<Action>(name, rect);
    button.attrib.title = title;
    button.attrib.fontKey = page.gdi.add(TextFont{{"굴림체", 15}, Bark});
    button.attrib.foreColor = Bark;
    button.attrib.backColor = Wax;
    button.attrib.borderRadius = 12;
    return button;
}

BeesBook::BeesBook()
{
    m_book.frame = emptyPage().frame;
    m_book.frame.flags = Book::navigationBar;
    m_book.setMaster(master());
}

void BeesBook::add(Form page, const QStringList &visit)
{
    // std::exchange answers the old value: false for the first page, which is open already, and
    // true for each later one, which must be reached by a swipe to the left before its own steps
    // can run.
    if (std::exchange(m_hasPages, true))
        m_steps += "swipe 330 150 60 150"; // along the title, where no widget takes it
    m_steps += visit;
    m_book.add(std::move(page));
}

App BeesBook::app() const
{
    Package package = m_book.package("bees", Title);
    package.files.insert(m_files);
    return App(package, m_steps);
}

} // namespace sample::beebook
