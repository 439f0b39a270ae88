#pragma once

#include <QString>

// A message with one button.
class VxAlertView
{
public:
    // Returns at once.
    static void showSimpleAlertViewWithTitle(const QString &title, const QString &message,
                                             const QString &cancelButtonTitle);
};
