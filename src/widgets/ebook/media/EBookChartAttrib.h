#pragma once

#include "engine/widget/bases/LandAttrib.h"
#include "widgets/ebook/media/EBookExtraInfos.h"

class VxDataTable;

// The record of a chart on a book page, with its data.
class EBookChartAttrib : public LandAttrib
{
    STORED_CLASS(EBookChartAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int getChartType() const;                       // a ChartType
    std::shared_ptr<VxDataTable> makeTable() const; // a column of the categories, and one for each series

    int chartSeriseType = 0;
    CObArray obChartData; // an array for each series: its name, then a label and a value for each category
    EBookExtraInfos infos;
};
