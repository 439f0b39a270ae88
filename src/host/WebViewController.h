#pragma once

#include "host/ClosableScreen.h"

// A web page inside the app.
class WebViewController : public ClosableScreen
{
public:
    void setUrlString(const QString &address) { m_strAddress = address; } // before the screen shows

private:
    void fill(plat::View &room) override;

    QString m_strAddress;
};
