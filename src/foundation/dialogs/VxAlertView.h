#pragma once

#include <QString>

namespace plat {
class Controller;
}

// A message with one button.
class VxAlertView
{
public:
    // Returns at once. The controller makes no difference.
    static void showSimpleAlertViewWithTitle(const QString &title, const QString &message,
                                             const QString &cancelButtonTitle,
                                             plat::Controller *viewController = nullptr);
};
