#include "widgets/web/page/WebHtmlTag.h"

#include "engine/widget/WidgetPage.h"
#include "widgets/web/page/WebHtmlTagAttrib.h"

void WebHtmlTag::setContentString(const QString &text, bool)
{
    if (text.isEmpty())
        return;
    m_htmlString = text;
    refresh();
}

void WebHtmlTag::initControl()
{
    const auto *attrib = getAttrib<WebHtmlTagAttrib>();
    if (attrib && !attrib->htmlBody().isEmpty())
        m_htmlString = attrib->htmlBody();
    const auto *page = makeControl<WidgetPage>(WidgetPage::Silent);
    if (page && page->web())
        page->web()->setClear(true);
}

void WebHtmlTag::drawItem()
{
    WebAtom::drawItem();
    const auto *page = control<WidgetPage>();
    if (page && page->web() && !m_htmlString.isEmpty())
        page->web()->openText(m_htmlString);
}
