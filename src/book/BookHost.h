#pragma once

#include <memory>

class AppSetting;
class BookPage;

// Who has opened a book, and makes its pages.
class BookHost
{
public:
    virtual ~BookHost() = default;

    virtual std::shared_ptr<AppSetting> getAppSetting() const = 0;
    virtual std::shared_ptr<BookPage> makePage(int page) = 0;
};
