#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Land.h"

#include <QTime>

// The base of the clocks: what scripts can ask of them.
class LumoClock : public Land
{
    STORED_CLASS(LumoClock, Land)
public:
    virtual void start() {}
    virtual void stop() {}
    virtual void pause() {}
    virtual void setTime(double /*seconds*/) {}
    virtual QString getTime() const { return ""; } // HHMMSS; a stopwatch adds the milliseconds

    void setContentString(const QString &text, bool changeFlag) override; // MMSS or HHMMSS; another text sets nothing
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    static QTime timeOfDay(double seconds); // seconds after midnight; a full day begins anew

private:
    ScriptResult get_ClockProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ClockProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_ClockAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<LumoClock> s_members[];
    static const ScriptAction<LumoClock> s_actions[];
};
