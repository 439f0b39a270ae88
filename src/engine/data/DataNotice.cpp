/*
 * Turns data failures into one alert: the first two functions decide whether the user is told,
 * tellNotice looks the key up in the Bundle, and tellMessage shows the resulting text. tellMessage
 * takes finished text, so a key passed straight to it would appear untranslated.
 */
#include "engine/data/DataNotice.h"

#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/VxLog.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"

void tellNotSaved(const DataSourceInfo &source)
{
    if (source.isLocalDb())
        tellNotice("Change not saved");
}

void tellNotRead(const QString &key)
{
    // Logged before g_userWaits is tested, so a failure in a script still leaves a trace.
    VxLog::error(key);
    if (g_userWaits)
        tellNotice(key);
}

void tellNotice(const QString &key)
{
    tellMessage(plat::Bundle::text(key));
}

void tellMessage(const QString &text, const std::function<void(int, const QString &)> &answered)
{
    // Null when no alert is up. A request whose text is already on screen is dropped together with
    // its answered callback; a different text is still shown.
    const plat::Alert *shown = plat::shownAlert();
    if (!shown || shown->text != text)
        plat::show({.title = plat::Bundle::text("Notice"),
                    .text = text,
                    .buttons = {plat::Bundle::text("OK")},
                    .answered = answered});
}
