/*
 * Tries the lookup of script members by number, using a small class with a table of properties and
 * one of methods. An entry has a short number and an id, and readMember, writeMember and runAction
 * accept either. Lamp's reader returns the id plus the power, so a result shows both which number
 * the function was given and what earlier calls left behind.
 */
#include "engine/widget/ScriptMember.h"
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// A widget with one property to read and write, one to read, and two methods.
class Lamp
{
public:
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value);

private:
    ScriptResult get(int id, const CVarArrayX &, VariantX &value)
    {
        value = VariantX(id + m_nPower);
        return ScriptResult::Done;
    }
    ScriptResult set(int, const CVarArrayX &, const VariantX &value)
    {
        m_nPower = value.toInt();
        return ScriptResult::Done;
    }
    ScriptResult switchOff(const CVarArrayX &, VariantX &)
    {
        m_nPower = 0;
        return ScriptResult::Done;
    }

    static const ScriptMember<Lamp> s_members[];
    static const ScriptAction<Lamp> s_actions[];
    int m_nPower = 7;
};

const ScriptMember<Lamp> Lamp::s_members[] = {
    {0, 300, &Lamp::get, &Lamp::set},
    {1, 400, &Lamp::get, nullptr},
};

// The table takes both kinds of function, with and without the id. The -1 marks a method that has
// only its short number.
const ScriptAction<Lamp> Lamp::s_actions[] = {
    {2, 500, &Lamp::switchOff},
    {3, -1, &Lamp::get},
};

ScriptResult Lamp::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Lamp::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Lamp::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

} // namespace

class tst_ScriptMember : public QObject
{
    Q_OBJECT

private slots:
    void numbers();
};

void tst_ScriptMember::numbers()
{
    Lamp lamp;
    const CVarArrayX none;
    VariantX value;

    // Either number reaches the member, and its function gets the one that all classes share.
    QCOMPARE(lamp.getProperty(1, none, value), ScriptResult::Done);
    // Asked by the short number 1, get still receives 400, and 400 + 7 = 407.
    QCOMPARE(value.toInt(), 407);
    QCOMPARE(lamp.getProperty(400, none, value), ScriptResult::Done);
    QCOMPARE(value.toInt(), 407);
    QCOMPARE(lamp.setProperty(0, none, VariantX(1)), ScriptResult::Done);
    // The null write function makes the entry read-only, so the power stays 1.
    QCOMPARE(lamp.setProperty(400, none, VariantX(5)), ScriptResult::NotServed); // cannot be written
    QCOMPARE(lamp.getProperty(2, none, value), ScriptResult::NotServed);
    QCOMPARE(lamp.getProperty(-1, none, value), ScriptResult::NotServed);

    // 300 isn't in s_actions, so the call is answered by reading the property: 300 + 1 = 301, the
    // power being 1 since the write above.
    QCOMPARE(lamp.action(300, none, value), ScriptResult::Done); // a property that is called
    QCOMPARE(value.toInt(), 301);
    QCOMPARE(lamp.action(500, none, value), ScriptResult::Done);
    QCOMPARE(lamp.getProperty(300, none, value), ScriptResult::Done);
    // switchOff has set the power to 0, which leaves the bare id.
    QCOMPARE(value.toInt(), 300);
    // The -1 asked for must not match the entry that holds -1.
    QCOMPARE(lamp.action(-1, none, value), ScriptResult::NotServed); // a method without such a number
}

static const TestCase s_case = testCase<tst_ScriptMember>();
#include "tst_ScriptMember.moc"
