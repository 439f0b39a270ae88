#include "engine/app/BookmarkManager.h"

#include "platform/core/Device.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QUrl>

namespace {

// Unpacked forms carry the escaped form of the name by which scripts ask for them.
QString keyOf(QString model)
{
    static const QRegularExpression ending("\\.Q[A-Z]+$", QRegularExpression::CaseInsensitiveOption);
    return QUrl::fromPercentEncoding(QFileInfo(model.replace('\\', '/')).fileName().remove(ending).toUtf8());
}

} // namespace

void BookmarkManager::OpenModelHistory(const QString &model, int page)
{
    Model &entry = m_models[keyOf(model)];
    entry.visit = {plat::Device::now(), {}};
    entry.recentPage = page;
}

void BookmarkManager::OpenPageHistory(const QString &model, int page)
{
    const auto entry = m_models.find(keyOf(model));
    if (entry == m_models.end())
        return;
    entry->pages[page] = {plat::Device::now(), {}};
    entry->recentPage = page;
}

void BookmarkManager::ClosePageHistory(const QString &model, int page)
{
    const auto entry = m_models.find(keyOf(model));
    if (entry != m_models.end() && entry->pages.contains(page))
        entry->pages[page].closed = plat::Device::now();
}

void BookmarkManager::CloseModelHistory(const QString &model)
{
    const auto entry = m_models.find(keyOf(model));
    if (entry != m_models.end())
        entry->visit.closed = plat::Device::now();
}

std::optional<double> BookmarkManager::GetTimeSpan(const QString &form, int page) const
{
    const auto entry = m_models.find(keyOf(form));
    if (entry == m_models.end() || (page >= 0 && !entry->pages.contains(page)))
        return std::nullopt;
    const Visit visit = page < 0 ? entry->visit : entry->pages.value(page);
    const QDateTime end = visit.closed.isValid() ? visit.closed : plat::Device::now();
    return double(visit.opened.msecsTo(end)) / 1000;
}

int BookmarkManager::GetRecentPageNumber(const QString &form) const
{
    const auto entry = m_models.find(keyOf(form));
    return entry == m_models.end() ? 1 : entry->recentPage;
}

void BookmarkManager::takeHistory(const BookmarkManager &other)
{
    m_models.insert(other.m_models);
}
