#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/ebook/: here their bases, and those of its folder page/.
namespace sample {

int bookVersion(const Archive &archive);

// A recording, or a text for the synthetic voice.
struct VoiceInfo
{
    enum Speaker { Korean, KoreanToo, English, EnglishToo };
    static VoiceInfo recording(const QByteArray &sound, const QString &name = "voice.wav");
    static VoiceInfo speech(const QString &words = {}, int speaker = English); // no words: those of the widget
    void write(Archive &archive) const;

    int mediaType = 0; // 0: a recording
    int voiceType = Korean;
    QString mediaFile;
    QString text;
    double delay = 0;
    int volume = 100;
    QByteArray wave;
};

// The base of the records of texts, figures and pictures.
struct EBookAtomExAttrib : LookAttrib
{
    struct Emphasis
    {
        int trigger = 0; // 10: when the page opens
        int type = 0;    // 1 flicker, 4 size, 5 rotate, 13 shake, 14 uprise
        int subType = 0;
        double delay = 0;
        int speed = 2000;
        int repeat = 0;
    };

    Emphasis emphasis;
    QString condition; // "TRUE": a hidden widget stays hidden
    std::vector<std::shared_ptr<Token>> conditionTokens;

protected:
    void fields(Archive &archive) const override;
};

void writeBookWidgetFields(Archive &archive);

template <class Record, int classNumber> class EBookWidget : public PlainWidget<Record, classNumber>
{
protected:
    void fields(Archive &archive) const override
    {
        Widget::fields(archive);
        writeBookWidgetFields(archive);
    }
};

struct EBookVoiceAttrib : LookAttrib
{
    EBookVoiceAttrib() { id = 604; }

    QString selectAtomName;
    bool isAudioMemory = false; // a sound animation speaks the text of that widget
    QString voiceFilePath;
    QByteArray wavData;

protected:
    void fields(Archive &archive) const override;
};

using EBookVoice = EBookWidget<EBookVoiceAttrib, 603>;

struct EBookPageAttrib : LookAttrib
{
    EBookPageAttrib() { id = 651; }

    QString filePath;
    int pageNumber = 0;
    bool scrollBars = false, autoSizeable = false, showBorders = false;
    std::vector<std::shared_ptr<BoundsStatus>> boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

using EBookPage = EBookWidget<EBookPageAttrib, 650>;

struct EBookAnimationGroupAttrib : LookAttrib
{
    EBookAnimationGroupAttrib() { id = 618; }

    bool toggleButton = false; // from "__CEBookAttrib" 114 on

protected:
    void fields(Archive &archive) const override;
};

class EBookAnimationGroup : public DrawnWidget<EBookAnimationGroupAttrib>
{
public:
    EBookAnimationGroup() : DrawnWidget(617) {}

    QStringList members;

protected:
    void fields(Archive &archive) const override;
};

constexpr int RunWidget = 38; // the code of a button that runs the widget of its reference variable

// A step of a course, by the names of widgets.
struct CourseStep
{
    QString execute{}, next{}, hide{}, show{};
    bool starts = false, ends = false, autoClose = false;
};
void makeStep(Action &button, const CourseStep &step);

WidgetList ebookWidgets(); // one of each kind

} // namespace sample
