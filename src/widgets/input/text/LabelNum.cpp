#include "widgets/input/text/LabelNum.h"

#include "platform/controls/Label.h"

void LabelNum::setLabelNum(int number)
{
    m_strNumber = QString::number(number);
    if (auto *label = control<plat::Label>())
        label->setText(m_strNumber);
}

void LabelNum::initControl()
{
    makeControl<plat::Label>();
}

void LabelNum::drawItem()
{
    Entry::drawItem();
    auto *label = control<plat::Label>();
    const auto *attrib = getAttrib<LabelNumAttrib>();
    if (!label || !attrib)
        return;
    drawFrame(NoMark);
    label->setFont(getFont());
    label->setColour(textColour());
    label->setAlign(attrib->alignment());
    label->setText(m_strNumber);
}
