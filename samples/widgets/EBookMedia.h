#pragma once

#include "samples/widgets/EBookPictures.h"
#include "samples/widgets/EBookTexts.h"

// Describes the player and the chart of books, and the multimedia field that is made of book widgets.
namespace sample {

struct EBookMediaAttrib : LookAttrib
{
    EBookMediaAttrib() { id = 612; }

    QString filePath;
    bool autoPlay = false, repeatPlay = false; // from "__Flash" 102 on

protected:
    void fields(Archive &archive) const override;
};

struct EBookChartAttrib : LandAttrib
{
    enum Type { Bars, Lines, Areas, LyingBars = 4, Pie };
    EBookChartAttrib() { id = 614; }

    int type = Bars;
    QList<QVariantList> series; // each its name, then a label and a value for each category

protected:
    void fields(Archive &archive) const override;
};

struct EBookMultiMediaAttrib : InputScndAttrib
{
    EBookMultiMediaAttrib() { id = 659; }

    bool autoUpLoad = false, autoFolder = false;
    QString thumbnailField;
    bool createThumbnail = false;
    QSizeF thumbnailSize{0, 0};
    int trimmingType = 0; // 1: cuts the centre
    bool isSubText = false;
    int subTextPos = 0; // 1: below
    bool isReadOnly = false;
    // From "__EbookMultiMediaAttrib" 100 on; each may be missing.
    std::shared_ptr<EBookTextAttrib> text;
    std::shared_ptr<EBookImageAttrib> image;
    std::shared_ptr<EBookMediaAttrib> media;

protected:
    void fields(Archive &archive) const override;
};

using EBookMedia = EBookWidget<EBookMediaAttrib, 611>;
using EBookChart = PlainWidget<EBookChartAttrib, 613>;
using EBookMultiMedia = PlainWidget<EBookMultiMediaAttrib, 658>;

} // namespace sample
