#pragma once

#include "book/BookPage.h"
#include "host/ModelViewController.h"

class BookViewController;

// Shows one page of a book: a form with the book's frame, the page master below it and the navigation bar above.
class BookPageController : public ModelViewController, public BookPage
{
public:
    BookPageController(FormRequest request, const QString &path, AppViewController *host, BookViewController &book,
                       int page);

    FormController &form() override { return *this; }
    int pageNumber() const override { return m_nPageNumber; }
    [[nodiscard]] bool prepare() override;
    void closePage() override;

    PageTurner *pPageManager() const override;
    void closeModel() override;
    int moveViewPosition(double height, int keyboardHeight) override;

    void viewLoaded() override;

private:
    void start() override;
    void closeCovered() override { closeModel(); }
    [[nodiscard]] bool loadVudirERer();
    void showNavigationBar();

    BookViewController *m_pBook; // nullptr once the page is closed
    int m_nPageNumber;
    double m_dCoverHeight = 0; // of the black strips above and below the page
    QPointer<plat::View> m_pNavigationBar;
};
