#pragma once

#include "store/screens/StoreDialogBase.h"

class MarketManager;
struct MarketAppInfo;

namespace plat {
class Button;
}

// Reports a faulty or harmful app. It stays until the market has accepted that.
class StoreReportDialog : public StoreDialogBase
{
public:
    StoreReportDialog(const std::shared_ptr<MarketManager> &market, const MarketAppInfo &app);

private:
    void doReportTypeCombo(plat::Button &combo);

    int m_nReportType = 0; // also while none is chosen
};
