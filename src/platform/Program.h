#pragma once

#include <memory>

class QApplication;

namespace plat {

// What every program of ours begins with: room for deep scripts, the settings that Qt needs, and the application itself.
class Program
{
public:
    // Without a window Qt draws into memory, so that neither a display nor its absence makes a difference.
    Program(int &count, char **words, bool hasWindow);
    ~Program();
    int run(); // until the screen closes

private:
    std::unique_ptr<QApplication> m_pApplication;
};

} // namespace plat
