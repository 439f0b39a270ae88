/*
 * Reads the settings of an animation from an archive and resolves the names in them. serialize()
 * takes the fields strictly in stored order and uses the version to tell which later groups are
 * present; values go through logged() on the way, apart from counts, map keys and the speech
 * engine key. doc must be set beforehand, because widget names are looked up in that form during
 * the read. getGlobalValueWithKey() later uses the map filled here.
 */
#include "engine/animation/AnimationBaseAttrib.h"

#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/GridCells.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"

namespace {

void logField(const char *field, const QString &value)
{
    VxLog::info(QLatin1StringView(field) + '#' + value);
}

} // namespace

int AnimationBaseAttrib::logged(const char *field, int value)
{
    logField(field, QString::number(value));
    return value;
}

// A bool picks this overload over the int one, so the log reads YES or NO, not 1 or 0.
bool AnimationBaseAttrib::logged(const char *field, bool value)
{
    logField(field, value ? "YES" : "NO");
    return value;
}

double AnimationBaseAttrib::logged(const char *field, double value)
{
    logField(field, QString::number(value, 'f', 6));
    return value;
}

QString AnimationBaseAttrib::logged(const char *field, const QString &value)
{
    logField(field, value);
    return value;
}

void AnimationBaseAttrib::serialize(CArchiveX &archive)
{
    // Decides how far the record reaches. Version 106, for example, includes the global names but
    // not the list that 107 adds. Reading a group that is not there would shift everything after
    // it.
    const int version = logged("Base#nVersion", archive.getVersion("_Animation"));
    nAnimationIndex = logged("Base#nAnimationIndex", archive.toInt());
    pTargetAtom = getAtomWithName(logged("Base#pTargetAtom", archive.toStringX()));
    triggerType = logged("Base#triggerType", archive.toInt());
    triggerDetailType = logged("Base#triggerDetailType", archive.toInt());
    pTriggerAtom = getAtomWithName(logged("Base#pTriggerAtom", archive.toStringX()));
    nTriggerAnimationIndex = logged("Base#nTriggerAnimationIndex", archive.toInt());
    // Stored as a whole number, although the field is a double.
    nAnimationSpeed = logged("Base#nAnimationSpeed", archive.toInt());
    nBeginTime = logged("Base#nBeginTime", archive.toInt());
    nPlayCount = logged("Base#nPlayCount", archive.toInt());
    bReverse = logged("Base#bReverse", archive.toBoolean());
    bExecuteOnce = logged("Base#bExecuteOnce", archive.toBoolean());
    nSoundIndex = logged("Base#nSoundIndex", archive.toInt());

    // Each version of the builder added fields at the end.
    if (version >= 100)
        nMovePage = logged("Base#nMovePage", archive.toInt());
    if (version >= 101) {
        bSoundEndWithAnimation = logged("Base#bSoundEndWithAnimation", archive.toBoolean());
        nSoundPlayCount = logged("Base#nSoundPlayCount", archive.toInt());
    } else {
        nSoundPlayCount = 1; // with 0 the sound effect would sound without end
    }
    if (version >= 104)
        nMovePageDelayTime = logged("Base#nMovePageDelayTime", archive.toInt());
    if (version >= 106) {
        // The count comes first, then pairs of key and name. If a key occurs twice, the later name
        // replaces the earlier one.
        for (int left = archive.toCount(); left > 0; --left) {
            const int key = archive.toInt();
            globalVarDic[key] = logged("Base#globalVarDic", archive.toStringX());
        }
    }
    if (version >= 107) {
        for (int left = archive.toCount(); left > 0; --left)
            listWithEndAnimation.append(logged("Base#listWithEndAnimation", archive.toInt()));
    }
    if (version >= 109)
        bEndHide = logged("Base#bEndHide", archive.toBoolean());
    if (version >= 110) {
        nAvatarIndex = logged("Base#nAvatarIndex", archive.toInt());
        sAvatarName = logged("Base#sAvatarName", archive.toStringX());
        nPitch = logged("Base#nPitch", archive.toInt());
        sTTSEngineName = logged("Base#sTTSEngineName", archive.toStringX());
        sTTSEngineKey = archive.toStringX(); // a secret
        sTTSVoiceName = logged("Base#sTTSVoiceName", archive.toStringX());
        sTTSCountryInfo = logged("Base#sTTSCountryInfo", archive.toStringX());
        nTTSBeginTime = logged("Base#nTTSBeginTime", archive.toInt());
        nTTSPlayCount = logged("Base#nTTSPlayCount", archive.toInt());
        nTTSVolume = logged("Base#nTTSVolume", archive.toInt());
    }
    if (version >= 111)
        sTTSText = logged("Base#sTTSText", archive.toStringEX());
    if (version >= 112)
        bTTSEndWithAnimation = logged("Base#bTTSEndWithAnimation", archive.toBoolean());
    if (version >= 113) {
        nTTSSpeed = logged("Base#nTTSSpeed", archive.toInt());
        nSoundSpeed = logged("Base#nSoundSpeed", archive.toInt());
        nSoundBeginTime = logged("Base#nSoundBeginTime", archive.toInt());
        nSoundVolume = logged("Base#nSoundVolume", archive.toInt());
    }
}

void AnimationBaseAttrib::updateEBookEmphasis(const EBookEmphasisInfo &info)
{
    // Clamped before the cast, because converting a floating-point value outside the range of int
    // is undefined. A delay of 2.7 becomes 2, a negative one 0.
    nBeginTime = int(qBound(0., info.m_fEmphasisDelay, 1e9));
    nPlayCount = info.m_nEmphasisRepeat;
    nAnimationSpeed = info.m_nEmphasisSpeed;
    triggerDetailType = info.m_nEmphasisTrigger;
    // Just 0 and 1 set a trigger type. With another number triggerType keeps its former value,
    // although triggerDetailType has already taken the new one.
    if (info.m_nEmphasisTrigger == 0)
        triggerType = 7;
    else if (info.m_nEmphasisTrigger == 1)
        triggerType = 0;
}

CAtom *AnimationBaseAttrib::getAtomWithName(const QString &name) const
{
    // An empty name would otherwise match the first widget that has no variable name.
    if (!doc || name.isEmpty())
        return nullptr;
    // If two widgets share a variable name, the first in this order wins.
    for (CAtom *atom : withEmbedded(*doc->getOrderAtom())) {
        if (atom->getProperVar() == name)
            return atom;
    }
    return nullptr;
}

QString AnimationBaseAttrib::getGlobalValueWithKey(int key) const
{
    const auto name = globalVarDic.constFind(key);
    if (name == globalVarDic.cend() || !doc || !doc->appSetting())
        return {};
    // Every '#' is removed from a copy, so "#user#" is looked up as "user" while the map keeps the
    // stored form.
    return doc->appSetting()->globalInfo()->lookupGlobalInfo(QString(*name).remove('#'));
}
