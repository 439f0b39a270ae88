#pragma once

class QWebEngineProfile;

namespace plat {

class Page;

// Cookies, cache and stored data that the pages of one app share. They stand beside the program's settings.
class WebProfile
{
public:
    static constexpr char Pause[] = "app-pause"; // the scheme of addresses that answer after a moment, with nothing

    static QWebEngineProfile &current();
    // The engine stumbles over pages that are left when the program ends: each one says when it comes and goes.
    static void pageBegins(Page *page);
    static void pageEnds(Page *page);
};

} // namespace plat
