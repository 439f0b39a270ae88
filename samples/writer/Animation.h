#pragma once

#include "samples/writer/Archive.h"

#include <QPoint>

#include <functional>

namespace sample {

// One entry of a form's list of animations. The functions below it make the kinds:
//
//     sample::Animation flight = sample::fly(sample::Animation::Appear, sample::Way::Left);
//     flight.target = "LOGO";
//     form.animations.push_back(flight);
struct Animation
{
    enum MajorType { Appear, Emphasis, Disappear, Path, VoiceControl, Speech = 100 };
    enum Trigger { After = 0, With = 1, FormOpens = 10, PageTouch = 11, Tap = 100, LongPress = 102 };

    int majorType = Emphasis;
    int subType = 1;
    std::function<void(Archive &)> more; // the fields of the kind

    int number = 0; // by which others follow it
    QString target;
    int triggerType = 0; // other than 0, a target with a begin time is hidden until then
    int trigger = Tap;
    QString triggerWidget;
    int previous = 0;  // the number of the one that it runs after or with
    int speed = 1000;  // milliseconds of one run
    int beginTime = 0; // seconds
    int playCount = 1; // 0: without end
    bool reverse = false;
    bool endHide = false;
    QList<int> endsOthers; // their numbers
    int movePage = 0;      // -2 back, -1 on
    int movePageDelay = 0;

    int soundIndex = -1;
    int soundPlayCount = 1;
    int soundBeginTime = 0;
    bool soundEndsWithAnimation = false;

    QString avatarName;
    QString speechText;
    int speechPitch = 0;
    int speechPlayCount = 1;
    int speechSpeed = 0;
    QMap<int, QString> globalValues;

    void operator()(Archive &archive) const; // writes both type numbers and the record
};

enum class Way { Below, Left, Right, Above, LowerLeft, LowerRight, UpperLeft, UpperRight };
enum class Edge { Left, Top, Right, Bottom };
enum class Axis { Width, Height, Both };
enum FlyDistance { OutsideThePage = -2, HalfWayOut = -3 }; // or points

// What happens to a widget on a path, in percent.
struct PathLook
{
    int endSize = 0;
    int startOpacity = 100;
    int endOpacity = 100;
};

Animation plainAnimation(int majorType, int subType); // of a kind without fields of its own
Animation fly(int majorType, Way way, int distance = OutsideThePage, bool fades = false);
Animation spread(int majorType, Edge edge);
Animation rectangle(int majorType);
Animation fade(int majorType, bool isGradual = true);
Animation flicker();
Animation resize(int percent, Axis axis = Axis::Both);
Animation rotate(int degrees);
Animation flip(bool aboutUprightAxis = true);
Animation metronome(int fromDegrees, int sweep, int pivot, bool backward = false); // pivot: 0 top left to 8
Animation textWave(int height);
Animation textTyping();
Animation straightPath(QPoint from, QPoint to, const PathLook &look = {});
Animation customPath(const QList<QPoint> &points, bool isSmooth, bool turnsAlong, const PathLook &look = {});

} // namespace sample
