#pragma once

#include "engine/widget/bases/Look.h"

// Shows a table that the designer pasted from an office document.
class TableOffice : public Look
{
    STORED_CLASS(TableOffice, Look)
public:
    void initControl() override;
};
