#pragma once

#include "store/screens/StoreDialogBase.h"

class MarketManager;
struct MarketAppInfo;

// Sends a member's inquiry to the seller of an app. It stays until the market has accepted that.
class StoreCounselDialog : public StoreDialogBase
{
public:
    StoreCounselDialog(const std::shared_ptr<MarketManager> &market, const MarketAppInfo &app);
};
