#pragma once

#include <QString>

class MarketManager;
struct MarketAppInfo;

// Fetches a package into the Documents folder, in one piece or in numbered parts. It blocks meanwhile.
class AppDownloader
{
public:
    // The file's path, which the next download takes over. "": it failed, and no package lies there.
    static QString download(const MarketManager &market, const MarketAppInfo &app);
};
