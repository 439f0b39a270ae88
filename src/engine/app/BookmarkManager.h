#pragma once

#include <QDateTime>
#include <QMap>
#include <QString>

#include <optional>

// When the app's forms and pages were opened and closed. Forms are known by file name, without folder and ending.
class BookmarkManager
{
public:
    void OpenModelHistory(const QString &model, int page);
    void OpenPageHistory(const QString &model, int page);
    void ClosePageHistory(const QString &model, int page);
    void CloseModelHistory(const QString &model);

    std::optional<double> GetTimeSpan(const QString &form, int page) const; // seconds; page -1: the whole form
    int GetRecentPageNumber(const QString &form) const;                     // 1 for an unknown form
    void takeHistory(const BookmarkManager &other);

private:
    struct Visit
    {
        QDateTime opened;
        QDateTime closed; // invalid while the form is open
    };
    struct Model
    {
        Visit visit;
        int recentPage = 1;
        QMap<int, Visit> pages;
    };
    QMap<QString, Model> m_models;
};
