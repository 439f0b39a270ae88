#pragma once

#include "store/market/Enrolment.h"
#include "store/market/PageLoad.h"
#include "store/screens/StoreScreen.h"

namespace plat {
class TextBox;
}

// The form with which a new member joins: a page of required entries, and one of optional ones that slides in.
class StoreEnrollUserViewController : public StoreScreen
{
public:
    using StoreScreen::StoreScreen;

    void loadView() override;
    void backKeyPressed() override;

private:
    struct List
    {
        QSizeF size;
        QString title;
        QStringList rows;
    };

    plat::View &addPage(int index);
    void fillRequiredPage(plat::View &page);
    void fillOptionalPage(plat::View &page);
    plat::TextBox *addField(plat::View &page, const QRectF &frame, QString &entry);
    plat::TextBox *addRow(plat::View &page, double y, const QString &caption, QString &entry);
    void addList(plat::View &page, const QRectF &frame, const QString &shown, const List &list,
                 std::function<void(int row)> onChoice);

    void adjustInputView(const plat::TextBox *edited); // nullptr: the edit has ended
    void showPage(int index);
    void idCheck();
    void next();
    void enroll();

    Enrolment m_entries;
    plat::View *m_pPages = nullptr; // holds both pages side by side; belongs to the view
    int m_nPage = 0;
    PageLoad m_idCheck, m_enrolment;
};
