#pragma once

// What scripts and animations ask of an open book. Pages count from 1; false: the book does not turn.
class PageTurner
{
public:
    virtual ~PageTurner() = default;

    virtual int nTotalPages() const = 0;
    virtual bool moveToPage(int page) = 0;
    virtual bool moveNextPage() = 0; // refused while a page turns
    virtual bool movePrevPage() = 0; // refused while a page turns
};
