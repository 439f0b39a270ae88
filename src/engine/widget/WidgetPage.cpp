#include "engine/widget/WidgetPage.h"

#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"

#include <QFileInfo>

WidgetPage::WidgetPage(Loading loading) : m_pWeb(plat::WebView::make({}))
{
    if (!m_pWeb) {
        showNote("No web pages");
        return;
    }
    insert(m_pWeb);
    m_pWeb->allowFiles({});
    m_pWeb->onBegin = [this, loading] {
        if (loading == WithIndicator && !m_busy)
            m_busy.emplace();
    };
    m_pWeb->onEnd = [this] { end(onLoaded); };
    m_pWeb->onFail = [this](const QString &) { end(onFailed); };
}

void WidgetPage::openFile(const QString &path)
{
    if (!m_pWeb)
        return;
    const QFileInfo file(path);
    const QString folder = file.isDir() ? path : file.path();
    if (!m_folders.contains(folder))
        m_folders << folder;
    m_pWeb->allowFiles(m_folders);
    m_pWeb->open(QUrl::fromLocalFile(path));
}

void WidgetPage::run(const QString &script)
{
    if (m_pWeb)
        m_pWeb->run(script);
}

void WidgetPage::showNote(const QString &key)
{
    if (!m_pNote) {
        m_pNote = add<plat::Label>(bounds());
        m_pNote->setAlign(Qt::AlignCenter);
        m_pNote->setLines(0);
        m_pNote->setColour(Qt::darkGray);
    }
    m_pNote->setText(plat::Bundle::text(key));
}

void WidgetPage::layout()
{
    for (View *view : views())
        view->setFrame(bounds());
}

void WidgetPage::end(const std::function<void()> &report)
{
    const QPointer<WidgetPage> self(this);
    if (const auto call = report; call && parentView())
        call();
    if (self)
        m_busy.reset();
}
