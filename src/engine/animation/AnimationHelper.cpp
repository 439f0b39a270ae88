/*
 * Finds the fixed word for a pair of major type and kind by searching a small table.
 */
#include "engine/animation/AnimationHelper.h"

namespace {

enum MajorType { Appear = 0, Emphasis = 1, Disappear = 2, Path = 3, VoiceControl = 4, Speech = 100 };

struct Word
{
    MajorType majorType;
    int subType;
    const char *text;
};

// Both numbers count: kind 9 is Spread on appearing but Fold on disappearing. Scripts find
// animations by these words, so changing one breaks their calls.
constexpr Word words[] = {
    {Appear, 2, "Fly"},        {Appear, 3, "Rectangle"},     {Appear, 9, "Spread"},
    {Appear, 11, "Appear"},    {Emphasis, 1, "Flicker"},     {Emphasis, 4, "Size"},
    {Emphasis, 5, "Rotate"},   {Emphasis, 6, "TextWave"},    {Emphasis, 8, "TextTyping"},
    {Emphasis, 10, "Flip"},    {Disappear, 2, "Fly"},        {Disappear, 3, "Rectangle"},
    {Disappear, 9, "Fold"},    {Disappear, 12, "Disappear"}, {Path, 101, "StraightPath"},
    {Path, 102, "CustomPath"}, {Speech, 1001, "SoundTTS"},   {VoiceControl, 103, "VoiceControl"},
};

} // namespace

QString AnimationHelper::subTypeString(int majorType, int subType)
{
    for (const Word &word : words) {
        if (word.majorType == majorType && word.subType == subType)
            return word.text;
    }
    // AnimationBase::toString() then consists of the number alone.
    return "";
}
