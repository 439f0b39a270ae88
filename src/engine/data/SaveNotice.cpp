/*
 * Shows a notice that a change was not saved, for local databases only, and not while an alert
 * with the same text is up.
 */
#include "engine/data/SaveNotice.h"

#include "engine/data/database/DataSourceInfo.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"

void tellNotSaved(const DataSourceInfo &source)
{
    const QString text = plat::Bundle::text("Change not saved");
    const plat::Alert *shown = plat::shownAlert();
    if (source.isLocalDb() && !(shown && shown->text == text))
        plat::show({.title = plat::Bundle::text("Notice"), .text = text, .buttons = {plat::Bundle::text("OK")}});
}
