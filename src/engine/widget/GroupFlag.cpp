#include "engine/widget/GroupFlag.h"

#include "engine/widget/CAtom.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/VariantX.h"

void setGroupFlag(CAtom &member, int id, const CVarArrayX &args, const VariantX &value)
{
    const auto isSet = [&] {
        const Attrib *attrib = member.getAttrib();
        return attrib && (id == MemberId::Hidden ? attrib->isHidden() : attrib->isDisabled());
    };
    // Not every widget serves these members by itself, and some that do answer as if they did not. Nor do all know that
    // -1 means the other way round.
    const VariantX flag = id == MemberId::Hidden && value.toInt() == -1 ? VariantX(!isSet()) : value;
    if (member.setProperty(id, args, flag) != ScriptResult::Done && isSet() != flag.toBool())
        member.set_GdiProperty(id, args, flag);
    if (id == MemberId::Hidden) {
        member.setBecomeFirst(true);
        member.drawItem();
    }
}
