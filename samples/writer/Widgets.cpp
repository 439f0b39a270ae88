#include "samples/writer/Widgets.h"

namespace sample {

void Widget::write(Archive &archive) const
{
    fields(archive);
    if (more)
        more(archive);
}

void Widget::fields(Archive &archive) const
{
    archive.rectangle(rect).object(record()).int32(order).int32(fieldIndex).int32(scrollIndex).int32(sqlIndex);
    archive.int32(0).int16(scriptIndex);
    if (archive.version("__CAtom") >= 103)
        archive.object(processing.table(archive));
}

namespace {

template <class... Kinds> std::shared_ptr<Widget> makeOneOf(int classId)
{
    std::shared_ptr<Widget> found;
    const auto tryKind = [&](const std::shared_ptr<Widget> &widget) {
        if (widget->id == classId)
            found = widget;
    };
    (tryKind(std::make_shared<Kinds>()), ...);
    return found;
}

} // namespace

std::shared_ptr<Widget> makeWidget(int classId)
{
    return makeOneOf<Action, AutoComplete, BindPopup, Check, Combo, Date, Input, InputSpinner, LabelNum, Oval, Radio,
                     RatingBar, RoundSquare, Square, TabView>(classId);
}

} // namespace sample
