/*
 * Writes the records of the input widgets and builds a list with one of each kind. Most records
 * extend the common input fields directly; the automatic completion extends the plain input, and
 * the popup extends the label. The base goes first in each of them, so a change to a base moves
 * whatever follows it.
 */
#include "samples/widgets/Inputs.h"

namespace sample {

void InputAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.text(prefix).text(help).text(fillChar).text(rule).int32(linkType).int32(period).int32(roundMode);
    // Four switches in one number: a read-only field with commas is 1 + 8 = 9. The next switch
    // would take 16.
    archive.int32(readOnly * 1 + multiline * 2 + autoSize * 4 + comma * 8);
    archive.texts(menu).objects(boundsStatus);
}

void InputSpinnerAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(smallest).int32(largest).int32(step).boolean(readOnly);
}

void DateAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(kind).text(format).boolean(readOnly);
}

void ComboAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(fromMemory).int32(listSqlIndex).boolean(sorted).texts(memory);
}

void CheckAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.text(valuePair);
}

void RadioAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.text(value).boolean(startsGroup).boolean(notDefault);
}

void AutoCompleteAttrib::fields(Archive &archive) const
{
    // The whole plain input comes first, with its menu and bound widgets, so the index of the list
    // stands at the very end.
    InputAttrib::fields(archive);
    archive.int32(listSqlIndex);
}

void PopAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    archive.int32(fromMemory).int32(listSqlIndex).text(levelWidth).text(levelChar);
    // The count tells where the infos end and the memory begins; without any info it is 0 and the
    // memory follows at once.
    archive.int32(int(fieldInfo.size()));
    for (const QStringList &info : fieldInfo)
        archive.object(std::make_shared<TextList>(info));
    archive.texts(memory);
}

WidgetList inputWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<AutoComplete>());
    all.push_back(std::make_shared<BindPopup>());
    all.push_back(std::make_shared<Check>());
    all.push_back(std::make_shared<Combo>());
    all.push_back(std::make_shared<Date>());
    all.push_back(std::make_shared<Input>());
    all.push_back(std::make_shared<InputSpinner>());
    all.push_back(std::make_shared<LabelNum>());
    all.push_back(std::make_shared<Radio>());
    return all;
}

} // namespace sample
