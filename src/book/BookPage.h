#pragma once

class FormController;

// One page of a book. It reads its file when it is first prepared, and starts when its screen first shows.
class BookPage
{
public:
    virtual ~BookPage() = default;

    virtual FormController &form() = 0;
    virtual int pageNumber() const = 0;

    // Before the page is seen: it takes the page master and a navigation bar. false after a message: it cannot be read.
    [[nodiscard]] virtual bool prepare() = 0;
    virtual void closePage() = 0; // ends its form and forgets the book, which stays open
};
