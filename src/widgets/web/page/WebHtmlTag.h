#pragma once

#include "widgets/web/WebAtom.h"

// Shows a piece of HTML that the designer typed or a formula gives. Each drawing starts it anew.
class WebHtmlTag : public WebAtom
{
    STORED_CLASS(WebHtmlTag, WebAtom)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    void initControl() override;
    void drawItem() override;

private:
    QString m_htmlString;
};
