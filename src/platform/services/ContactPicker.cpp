#include "platform/services/ContactPicker.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

namespace plat {

namespace {

constexpr double kBar = 44;

// A name with the first number below it.
class PersonCell : public TextCell
{
public:
    PersonCell() : TextCell("person"), m_pNumber(content->add<Label>())
    {
        m_pNumber->setFont(systemFont(13));
        m_pNumber->setColour(QColor(110, 110, 115));
    }
    void show(const Contacts::Person &person)
    {
        label->setText(person.name);
        m_pNumber->setText(person.phones.value(0).second);
        relayout();
    }
    void layout() override
    {
        TextCell::layout();
        if (m_pNumber->text().isEmpty())
            return;
        const QRectF frame = label->frame();
        label->setFrame({frame.x(), 8, frame.width(), 22});
        m_pNumber->setFrame({frame.x(), 30, frame.width(), 18});
    }

private:
    Label *m_pNumber;
};

} // namespace

ContactPicker::ContactPicker(const QList<Contacts::Person> &people, std::function<void(const Contacts::Person *)> done)
    : m_people(people), m_done(std::move(done))
{}

void ContactPicker::viewLoaded()
{
    view()->setBackground(Colours::bar);
    m_pTitle = view()->add<Label>(QRectF(), Bundle::text("Contacts"));
    m_pTitle->setFont(systemFont(17, Bold));
    m_pTitle->setAlign(Qt::AlignCenter);
    m_pCancel = view()->add<Button>(QRectF(), Bundle::text("Cancel"));
    m_pCancel->label().setFont(systemFont(17));
    m_pCancel->onTap = [this](Button &) { choose(-1); };
    m_pTable = view()->add<Table>();
    m_pTable->lines = true;
    m_pTable->setOwner(this);
    resized();
}

void ContactPicker::resized()
{
    const double top = Device::current().insets.top(), width = view()->bounds().width();
    m_pTitle->setFrame({0, top, width, kBar});
    m_pCancel->setFrame({0, top, m_pCancel->label().textSize().width() + 32, kBar});
    m_pTable->setFrame({0, top + kBar, width, view()->bounds().height() - top - kBar});
}

Cell *ContactPicker::cell(Table &table, int row)
{
    auto *cell = static_cast<PersonCell *>(table.used("person"));
    if (!cell)
        cell = new PersonCell;
    cell->show(m_people[row]);
    return cell;
}

void ContactPicker::choose(int row)
{
    if (!m_done)
        return; // a second tap while the screen goes
    dismiss(true, [done = std::exchange(m_done, {}), person = m_people.value(row), row] {
        done(row < 0 ? nullptr : &person);
    });
}

} // namespace plat
