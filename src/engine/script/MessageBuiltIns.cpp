#include "engine/script/BuiltIns.h"

namespace {

// Message boxes, notifications, and the ways out of the app.
const BuiltIns s_builtIns{
    {2, "ShowMessage", 103},          {90, "ShowNotification", 803},
    {226, "ShowToastMessage", 0},     {310, "ShowNotificationChannel", 0},
    {315, "ShowSnackBarMessage", 0},  {316, "AppExit", 0},
    {317, "batteryOptimizations", 0},
};

} // namespace
