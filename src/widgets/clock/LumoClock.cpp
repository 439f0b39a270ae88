#include "widgets/clock/LumoClock.h"

#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"

#include <cmath>

namespace {

enum Unit { Hours = 1035, Minutes, Seconds, Milliseconds };

} // namespace

void LumoClock::setContentString(const QString &text, bool)
{
    if (text.size() == 4 || text.size() == 6) {
        int seconds = 0;
        for (int i = 0; i < text.size(); i += 2)
            seconds = seconds * 60 + Kiss::toInt32(text.mid(i, 2));
        setTime(seconds);
    }
    refresh();
}

const ScriptMember<LumoClock> LumoClock::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &LumoClock::get_ClockProperty, &LumoClock::set_ClockProperty},
    {1, MemberId::Hidden, &LumoClock::get_GdiProperty, &LumoClock::set_GdiProperty},
    {2, MemberId::Place, &LumoClock::get_AtomProperty, &LumoClock::set_AtomProperty},
    {3, MemberId::Width, &LumoClock::get_AtomProperty, &LumoClock::set_AtomProperty},
    {4, MemberId::Height, &LumoClock::get_AtomProperty, &LumoClock::set_AtomProperty},
    {9, MemberId::TextColour, nullptr, &LumoClock::set_WindowProperty},
};

const ScriptAction<LumoClock> LumoClock::s_actions[] = {
    {5, MemberId::Move, &LumoClock::raw_ClockAction}, // does nothing
    {6, MemberId::Play, &LumoClock::raw_ClockAction},
    {7, MemberId::Stop, &LumoClock::raw_ClockAction},
    {8, MemberId::Pause, &LumoClock::raw_ClockAction},
};

ScriptResult LumoClock::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult LumoClock::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult LumoClock::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

QTime LumoClock::timeOfDay(double seconds)
{
    return QTime(0, 0).addSecs(std::isfinite(seconds) ? int(std::fmod(seconds, 24 * 3600)) : 0);
}

ScriptResult LumoClock::get_ClockProperty(int, const CVarArrayX &args, VariantX &value)
{
    const QString time = getTime();
    const int unit = args.argCount() < 1 ? 0 : args[1].toInt();
    if (unit >= Hours && unit <= Seconds)
        value.setValueWithString(time.mid((unit - Hours) * 2, 2));
    else if (unit == Milliseconds)
        value.setValueWithString(time.size() == 9 ? time.right(3) : "0");
    else
        value.setValueWithString(time);
    return ScriptResult::Done;
}

ScriptResult LumoClock::set_ClockProperty(int, const CVarArrayX &args, const VariantX &value)
{
    static const double s_secondsOf[] = {3600, 60, 1, 0.001};
    if (args.argCount() < 1)
        setContentString(value.toStringX(), true);
    else if (const int unit = args[1].toInt(); unit >= Hours && unit <= Milliseconds)
        setTime(value.toDouble() * s_secondsOf[unit - Hours]);
    return ScriptResult::Done;
}

ScriptResult LumoClock::raw_ClockAction(int id, const CVarArrayX &, VariantX &)
{
    if (id == MemberId::Play)
        start();
    else if (id == MemberId::Stop)
        stop();
    else if (id == MemberId::Pause)
        pause();
    return ScriptResult::Done;
}
