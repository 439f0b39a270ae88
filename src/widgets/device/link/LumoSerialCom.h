#pragma once

#include "engine/widget/bases/Look.h"

// The icon of a serial link, in forms that were made for devices with such a port. It opens none.
class LumoSerialCom : public Look
{
    STORED_CLASS(LumoSerialCom, Look)
public:
    void initControl() override;
    void drawItem() override;
};
