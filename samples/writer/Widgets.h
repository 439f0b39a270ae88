#pragma once

#include "samples/writer/Attribs.h"
#include "samples/writer/Processing.h"

#include <climits>

namespace sample {

// What every widget of a form stores. The kinds are in samples/widgets/; their `attrib` says what the designer set.
class Widget : public Object
{
public:
    int classId() const override { return id; }
    void write(Archive &archive) const final;
    virtual std::shared_ptr<Attrib> record() const = 0;

    // For a widget without a description here: take that of its base, set the class number and write the other fields.
    int id = 0;
    std::function<void(Archive &)> more;

    QRect rect;
    int order = 0;
    int fieldIndex = INT_MAX; // table in the high 16 bits, field in the low ones; INT_MAX: no database field
    int scrollIndex = -1;
    int sqlIndex = 0; // 10000 + n
    int scriptIndex = 0;
    Processing processing;

protected:
    virtual void fields(Archive &archive) const;
};

template <class Record> class WidgetOf : public Widget
{
public:
    explicit WidgetOf(int classNumber = 0) { id = classNumber; }
    std::shared_ptr<Attrib> record() const override { return m_record; }

private:
    std::shared_ptr<Record> m_record = std::make_shared<Record>();

public:
    Record &attrib = *m_record;
};

template <class Record, int classNumber> class PlainWidget : public WidgetOf<Record>
{
public:
    PlainWidget() : WidgetOf<Record>(classNumber) {}
};

using Action = PlainWidget<ActionAttrib, 46>;

// A widget that owns others, which it names by their order numbers.
template <class Record> class VirtualWidget : public WidgetOf<Record>
{
public:
    using WidgetOf<Record>::WidgetOf;
    void bind(const Widget &widget) { orders.append(widget.order); }

    QList<int> orders;

protected:
    void fields(Archive &archive) const override
    {
        WidgetOf<Record>::fields(archive);
        archive.int32(int(orders.size()));
        for (int order : orders)
            archive.int32(order);
    }
};

template <class Record> class DrawnWidget : public WidgetOf<Record>
{
public:
    using WidgetOf<Record>::WidgetOf;

    QString includedTabOrder;

protected:
    void fields(Archive &archive) const override
    {
        WidgetOf<Record>::fields(archive);
        archive.text(includedTabOrder);
    }
};

using WidgetList = std::vector<std::shared_ptr<Widget>>;

// The description of a widget by the class number that files use; null for a class without one.
std::shared_ptr<Widget> makeWidget(int classId);

} // namespace sample
