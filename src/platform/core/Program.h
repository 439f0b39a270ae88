#pragma once

#include <memory>

class QApplication;

namespace plat {

// What every program of ours begins with: room for deep scripts, the settings that Qt needs, and the application itself.
class Program
{
public:
    // Without a window Qt draws into memory, so that neither a display nor its absence makes a difference.
    // A program with a window ends with a message and status 1 where there is no display.
    Program(int &count, char **words, bool hasWindow);
    ~Program();
    int run();               // until the screen closes
    static bool hasWindow(); // the device has the desktop's language and time zone then, unless device.ini names others

    // In place of run(), where the clock moves by hand: waits until requests, films and web pages, which work in real
    // time, have answered, but no longer than `seconds`.
    static void settle(double seconds);

private:
    std::unique_ptr<QApplication> m_pApplication;
};

} // namespace plat
