/*
 * Builds animations and writes them to an archive. Each builder sets the major and sub type; if
 * the kind has fields of its own, it also stores a function in `more` that writes them. Nothing is
 * written until the animation is called with an archive: then the common fields go out, followed
 * by those of the kind. Versions are asked for only at that moment, so builders need no archive.
 */
#include "samples/writer/Animation.h"

namespace sample {

namespace {

int versionOf(const Archive &archive)
{
    return archive.version("_Animation");
}

// The function runs long after the builder has returned, so it must hold copies and no references
// to the builder's arguments.
Animation withFields(int majorType, int subType, std::function<void(Archive &)> fields)
{
    Animation animation = plainAnimation(majorType, subType);
    animation.more = std::move(fields);
    return animation;
}

// For kinds whose own fields are plain numbers that depend on no version; they are written in list
// order without a count.
Animation withNumbers(int majorType, int subType, const QList<int> &numbers)
{
    return withFields(majorType, subType, [numbers](Archive &archive) {
        for (const int number : numbers)
            archive.int32(number);
    });
}

void writeEndSize(Archive &archive, const PathLook &look)
{
    if (versionOf(archive) >= 102)
        archive.int32(look.endSize);
}

void writeOpacity(Archive &archive, const PathLook &look)
{
    // Both values share one number: the start in the upper 16 bits, the end in the lower. A start
    // of 100 and an end of 50 give 100 * 65536 + 50 = 6553650. The end has to stay within 0 to
    // 65535, or it would change the start's bits.
    if (versionOf(archive) >= 108)
        archive.int32(look.startOpacity << 16 | look.endOpacity);
}

} // namespace

void Animation::operator()(Archive &archive) const
{
    const int version = versionOf(archive);
    archive.int32(majorType).int32(subType);
    archive.int32(number).text(target).int32(triggerType).int32(trigger).text(triggerWidget).int32(previous);
    archive.int32(speed).int32(beginTime).int32(playCount).boolean(reverse).boolean(false).int32(soundIndex);
    if (version >= 100)
        archive.int32(movePage);
    if (version >= 101)
        archive.boolean(soundEndsWithAnimation).int32(soundPlayCount);
    if (version >= 104)
        archive.int32(movePageDelay);
    // Pairs of key and text after their count, in rising key order if the container is a map; an
    // empty one still writes its 0.
    if (version >= 106) {
        archive.int32(int(globalValues.size()));
        for (auto value = globalValues.begin(); value != globalValues.end(); ++value)
            archive.int32(value.key()).text(*value);
    }
    if (version >= 107) {
        archive.int32(int(endsOthers.size()));
        for (const int other : endsOthers)
            archive.int32(other);
    }
    if (version >= 109)
        archive.boolean(endHide);
    if (version >= 110) {
        archive.int32(0).text(avatarName).int32(speechPitch);
        archive.text("engine").text("key").text("voice").text("ko");
        archive.int32(0).int32(speechPlayCount).int32(100); // the speech's begin time, runs and volume
    }
    if (version >= 111)
        archive.longText(speechText);
    if (version >= 112)
        archive.boolean(false); // the speech ends with the animation
    if (version >= 113)
        archive.int32(speechSpeed)
            .int32(0)
            .int32(soundBeginTime)
            .int32(100); // then the sound's speed, begin time and volume
    // Plain animations leave this empty, and calling an empty std::function would throw. The
    // kind's fields must come last, after all the common ones.
    if (more)
        more(archive);
}

Animation plainAnimation(int majorType, int subType)
{
    Animation animation;
    animation.majorType = majorType;
    animation.subType = subType;
    return animation;
}

Animation fly(int majorType, Way way, int distance, bool fades)
{
    return withFields(majorType, 2, [=](Archive &archive) { archive.int32(int(way)).int32(distance).boolean(fades); });
}

Animation spread(int majorType, Edge edge)
{
    return withNumbers(majorType, 9, {int(edge)});
}

Animation rectangle(int majorType)
{
    // Takes a function instead of a number list because the field's presence depends on the
    // archive's version: below 111 the kind adds nothing.
    return withFields(majorType, 3, [](Archive &archive) {
        if (versionOf(archive) >= 111)
            archive.int32(0); // a direction
    });
}

Animation fade(int majorType, bool isGradual)
{
    const bool isIn = majorType == Animation::Appear;
    // The sub type tells appearing (11) from the rest (12). The number is 0 when not gradual,
    // otherwise 1 for appearing and 2 for the rest.
    return withNumbers(majorType, isIn ? 11 : 12, {!isGradual ? 0 : isIn ? 1 : 2});
}

Animation flicker()
{
    return plainAnimation(Animation::Emphasis, 1);
}

Animation resize(int percent, Axis axis)
{
    return withNumbers(Animation::Emphasis, 4, {percent, int(axis)});
}

Animation rotate(int degrees)
{
    return withNumbers(Animation::Emphasis, 5, {degrees});
}

Animation flip(bool aboutUprightAxis)
{
    return withNumbers(Animation::Emphasis, 10, {aboutUprightAxis ? 0 : 1});
}

Animation metronome(int fromDegrees, int sweep, int pivot, bool backward)
{
    // The flag becomes the fourth number, 1 for backward and 0 for forward.
    return withNumbers(Animation::Emphasis, 15, {fromDegrees, sweep, pivot, backward});
}

Animation textWave(int height)
{
    return withNumbers(Animation::Emphasis, 6, {height});
}

Animation textTyping()
{
    return plainAnimation(Animation::Emphasis, 8);
}

Animation straightPath(QPoint from, QPoint to, const PathLook &look)
{
    return withFields(Animation::Path, 101, [=](Archive &archive) {
        // The end goes before the start and y before x: from (10, 20) to (30, 40) writes 40, 30,
        // 20, 10 after the 0. The coordinates are 16 bits wide here, while a custom path has 32.
        archive.int32(0).int16(to.y()).int16(to.x()).int16(from.y()).int16(from.x());
        for (int i = 0; i < 6; ++i)
            archive.float64(i); // how the builder draws the line
        writeEndSize(archive, look);
        writeOpacity(archive, look);
    });
}

Animation customPath(const QList<QPoint> &points, bool isSmooth, bool turnsAlong, const PathLook &look)
{
    return withFields(Animation::Path, 102, [=](Archive &archive) {
        // Counts points, not numbers: three points give a 3 here and six coordinates below.
        archive.int32(0).boolean(turnsAlong).boolean(isSmooth).int32(int(points.size()));
        // From 102 on the end size stands between the count and the points, whereas the opacity
        // follows the points; the two calls can't be joined as in the straight path.
        writeEndSize(archive, look);
        for (const QPoint point : points)
            archive.int32(point.x()).int32(point.y());
        writeOpacity(archive, look);
    });
}

} // namespace sample
