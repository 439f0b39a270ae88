#pragma once

#include "samples/writer/Layout.h"

namespace sample {

struct HeadRow
{
    QString caption;
    QString name; // of its input
};

// A grid table below the title, with a caption and an input in each row. Answers the inputs.
QList<Input *> addHeadTable(Form &form, const QList<HeadRow> &rows);

} // namespace sample
