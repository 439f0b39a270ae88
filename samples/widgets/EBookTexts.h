#pragma once

#include "samples/widgets/EBooks.h"
#include "samples/writer/Rtf.h"

// Describes the text widget of books.
namespace sample {

void writeParagraphInfo(Archive &archive, int boundStyle = 0); // figures have one too

struct EBookTextAttrib : EBookAtomExAttrib
{
    struct Word
    {
        QString text;
        double start = 0, end = 0;
    };

    EBookTextAttrib();
    double timeWords(const QString &text, double secondsEach); // one after the other; answers the end of the last

    bool autoHeight = false;
    int verticalAlign = 0;
    QByteArray rtf; // null: no text
    QByteArray xaml = "";
    int boundStyle = 0; // 1: the bound widgets follow the height of the text
    VoiceInfo voice;
    int palette = 0;
    QList<Word> words;
    std::vector<std::shared_ptr<BoundsStatus>> boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

class EBookText : public EBookWidget<EBookTextAttrib, 601>
{
protected:
    void fields(Archive &archive) const override;
};

} // namespace sample
