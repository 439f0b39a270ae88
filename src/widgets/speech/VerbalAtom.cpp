/*
 * Gives the speech widgets their shared behaviour: the icon, the reaction to taps and scripts, and
 * the search for files and neighbouring widgets. Taps, actions and scripts all end in execute(),
 * which the derived class supplies. A tap alone shows the failure text; the other two ways drop
 * it.
 */
#include "widgets/speech/VerbalAtom.h"

#include "engine/roles/RowScroll.h"
#include "engine/widget/EBookOutlineView.h"
#include "engine/widget/MemberId.h"
#include "foundation/text/StringLib.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "widgets/shape/DecorImage.h"

#include <QFile>

namespace {

const QString indicatorName = QStringLiteral("인디케이터");

} // namespace

void VerbalAtom::endOfCycle()
{
    // Without a delegate the message ends here. A derived class that overrides this can act on it
    // instead of passing it on.
    if (m_pDelegate)
        m_pDelegate->endOfCycle();
}

void VerbalAtom::initControl()
{
    auto *icon = makeControl<plat::ImageView>();
    if (!icon)
        return;
    icon->setMode(plat::ImageView::Fit);
    icon->setPicture(plat::Bundle::image(iconName()));
    if (hasOutline())
        icon->add<EBookOutlineView>(sharedAttrib(), icon->bounds());
}

bool VerbalAtom::actionAtomExecute(CAtom *)
{
    execute();
    return false;
}

bool VerbalAtom::hitTestEnded(const plat::Fingers &touches)
{
    // Judged before the base class handles the touches, so that nothing it does can alter the
    // answer.
    const bool isHit = !isControlHidden() && isTouched(touches);
    Look::hitTestEnded(touches);
    if (isHit) {
        plat::TextBox::leaveAll(nullptr); // what has been typed is to be translated or spoken
        if (const char *failure = execute())
            plat::toast(plat::Bundle::text(failure), 2, plat::Spot::Middle);
    }
    return isHit;
}

// Value has no reader, and its writer accepts and ignores what a script assigns.
const ScriptMember<VerbalAtom> VerbalAtom::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, nullptr, &VerbalAtom::set_ItemProperty},
    {-1, MemberId::Hidden, &VerbalAtom::get_GdiProperty, &VerbalAtom::set_GdiProperty},
};

ScriptResult VerbalAtom::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult VerbalAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult VerbalAtom::raw_Execute(const CVarArrayX &, VariantX &)
{
    execute();
    return ScriptResult::Done;
}

QString VerbalAtom::getFilePath(const QString &name) const
{
    return pathInApp(StringLib::removeVKPath(name));
}

std::optional<QString> VerbalAtom::getTxtFileString(const QString &path)
{
    QFile file(path);
    // An empty path, which getFilePath() gives for a name that leads out of the app, counts as a
    // missing file.
    if (path.isEmpty() || !file.open(QIODevice::ReadOnly))
        return std::nullopt;
    return TextEncoding::decode(file.readAll(), StringLib::checkEncoding(path));
}

void VerbalAtom::setIndicatorImage(const QString &name) const
{
    if (auto *indicator = findExactly<DecorImage>(indicatorName))
        indicator->setImage(name);
}

CAtom *VerbalAtom::findExactly(const QString &name, const StoredClass &type) const
{
    CAtom *atom = atomBeside(*this, name);
    // The stored class must match by name, so a widget of a derived class is refused. The
    // static_cast in the template relies on this check.
    return atom && qstrcmp(atom->storedClass().name, type.name) == 0 ? atom : nullptr;
}

ScriptResult VerbalAtom::set_ItemProperty(int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::Done; // these widgets have no value
}
