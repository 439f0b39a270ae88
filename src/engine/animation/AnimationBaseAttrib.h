#pragma once

#include "foundation/archive/CObjectX.h"

#include <QList>
#include <QMap>

class CAtom;
class EBookEmphasisInfo;
class VudirERer;

// What the builder set for an animation: the widget that it moves, what starts it, how long it runs, its sound, its
// speech, and what follows its end. Kinds of animation with more settings derive from it.
class AnimationBaseAttrib : public CObjectX
{
    STORED_CLASS(AnimationBaseAttrib, CObjectX)
public:
    void serialize(CArchiveX &archive) override;
    virtual void updateEBookEmphasis(const EBookEmphasisInfo &info); // takes a widget's own effect over

    CAtom *getAtomWithName(const QString &name) const; // nullptr: no widget of the form has that variable name
    QString getGlobalValueWithKey(int key) const;      // null: no value of the app is bound to that key

    // Set by the list that holds the animation
    VudirERer *doc = nullptr;
    int nIndex = 0;             // place in the list
    int animationMajorType = 0; // 0 appear, 1 emphasis, 2 disappear, 3 path, 4 voice control, 100 speech
    int animationSubType = 0;   // the kind

    CAtom *pTargetAtom = nullptr;
    CAtom *pTriggerAtom = nullptr;
    int nAnimationIndex = 0; // the number by which others follow it; its name shows one more
    int triggerType = 0;
    int triggerDetailType = 0;      // see AnimationManager
    int nTriggerAnimationIndex = 0; // the animation that this one runs after or with

    double nAnimationSpeed = 0; // milliseconds of one run; 0: goes straight to its end
    int nBeginTime = 0;         // seconds before the start
    int nPlayCount = 0;         // 0: without end
    bool bReverse = false;      // each run goes forth and back
    bool bExecuteOnce = false;
    bool bEndHide = false;

    int nSoundIndex = 0; // -1 and 0: none
    int nSoundPlayCount = 0;
    bool bSoundEndWithAnimation = false;
    int nSoundSpeed = 0;
    int nSoundBeginTime = 0; // seconds
    int nSoundVolume = 0;

    int nMovePage = 0; // at the end: -2 back, -1 on, a number that page
    int nMovePageDelayTime = 0;
    QList<int> listWithEndAnimation; // animations that stop when this one ends
    QMap<int, QString> globalVarDic; // names of the app's global values by what they set

    int nAvatarIndex = 0;
    QString sAvatarName = "";

    QString sTTSText = ""; // spoken with the animation
    QString sTTSEngineName = "";
    QString sTTSEngineKey = "";
    QString sTTSVoiceName = "";
    QString sTTSCountryInfo = "";
    int nPitch = 0;
    int nTTSBeginTime = 0;
    int nTTSPlayCount = 0;
    int nTTSVolume = 0;
    int nTTSSpeed = 0;
    bool bTTSEndWithAnimation = false;

protected:
    // Writes the value into the log, as "Fly#nFlyDirection#2", and hands it on.
    static int logged(const char *field, int value);
    static bool logged(const char *field, bool value);
    static double logged(const char *field, double value);
    static QString logged(const char *field, const QString &value);
};
