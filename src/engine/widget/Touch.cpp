/*
 * Answers the calls for a field's content, its record, its text and long data and its script
 * members by passing each method's name to notBuilt(). No argument is read, and no content or
 * record is changed here. Results are the defaults of their types: false, 0, a null string or a
 * null byte array. The script members answer ScriptResult::NotHandled instead.
 */
#include "engine/widget/Touch.h"

#include "platform/NotBuilt.h"

QString Touch::getContentString(bool) const
{
    notBuilt("Touch::getContentString");
    return {};
}

void Touch::setContentString(const QString &, bool)
{
    notBuilt("Touch::setContentString");
}

bool Touch::clearContent(bool, bool)
{
    notBuilt("Touch::clearContent");
    return {};
}

int Touch::saveEnding(int)
{
    notBuilt("Touch::saveEnding");
    return {};
}

bool Touch::isLoadField() const
{
    notBuilt("Touch::isLoadField");
    return {};
}

bool Touch::canSave() const
{
    notBuilt("Touch::canSave");
    return {};
}

int Touch::loadRecord(int, AppSetting *)
{
    // The AppSetting is not touched, so a null pointer makes no difference here or in
    // saveOrDelete().
    notBuilt("Touch::loadRecord");
    return {};
}

int Touch::saveOrDelete(int, AppSetting *, int)
{
    notBuilt("Touch::saveOrDelete");
    return {};
}

void Touch::setReturnValue(const QString &, VariantX &) const
{
    // The VariantX keeps what the caller put into it.
    notBuilt("Touch::setReturnValue");
}

int Touch::onLoadAllField()
{
    notBuilt("Touch::onLoadAllField");
    return {};
}

QString Touch::loadTextData() const
{
    notBuilt("Touch::loadTextData");
    return {};
}

bool Touch::saveTextData(const QString &)
{
    notBuilt("Touch::saveTextData");
    return {};
}

QByteArray Touch::loadLongData() const
{
    notBuilt("Touch::loadLongData");
    return {};
}

QString Touch::getLongDataString() const
{
    notBuilt("Touch::getLongDataString");
    return {};
}

int Touch::saveLongData(const QByteArray &)
{
    notBuilt("Touch::saveLongData");
    return {};
}

ScriptResult Touch::get_FieldProperty(int, const CVarArrayX &, VariantX &)
{
    // The answer is the same for every id, and the VariantX stays as it came; the script methods
    // below leave theirs alone too.
    notBuilt("Touch::get_FieldProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Touch::set_FieldProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("Touch::set_FieldProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Touch::raw_ExecOperate(const CVarArrayX &, VariantX &)
{
    notBuilt("Touch::raw_ExecOperate");
    return ScriptResult::NotHandled;
}

ScriptResult Touch::raw_ExecDB(const CVarArrayX &, VariantX &)
{
    notBuilt("Touch::raw_ExecDB");
    return ScriptResult::NotHandled;
}
