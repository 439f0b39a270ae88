#pragma once

#include "engine/widget/bases/InputScndAttrib.h"
#include "widgets/input/Entry.h"

// The record of a row number.
class LabelNumAttrib : public InputScndAttrib
{
    STORED_CLASS(LabelNumAttrib, InputScndAttrib)
};

// The number of a row, which its list sets.
class LabelNum : public Entry
{
    STORED_CLASS(LabelNum, Entry)
public:
    void setLabelNum(int number);
    void initControl() override;
    void drawItem() override;

private:
    QString m_strNumber = "";
};
