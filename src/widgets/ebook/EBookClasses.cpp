#include "widgets/ebook/EBookClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/ebook/field/EBookMultiMediaAtomCore.h"
#include "widgets/ebook/field/EBookMultiMediaAttrib.h"
#include "widgets/ebook/figure/EBookFigure.h"
#include "widgets/ebook/figure/EBookFigureAttrib.h"
#include "widgets/ebook/media/EBookChart.h"
#include "widgets/ebook/media/EBookChartAttrib.h"
#include "widgets/ebook/media/EBookMedia.h"
#include "widgets/ebook/media/EBookMediaAttrib.h"
#include "widgets/ebook/page/EBookAnimationGroup.h"
#include "widgets/ebook/page/EBookAnimationGroupAttrib.h"
#include "widgets/ebook/page/EBookCourseStudyManager.h"
#include "widgets/ebook/page/EBookPage.h"
#include "widgets/ebook/page/EBookPageAttrib.h"
#include "widgets/ebook/page/EBookVoice.h"
#include "widgets/ebook/page/EBookVoiceAttrib.h"
#include "widgets/ebook/picture/EBookAvatar.h"
#include "widgets/ebook/picture/EBookAvatarAttrib.h"
#include "widgets/ebook/picture/EBookSingleImage.h"
#include "widgets/ebook/picture/EBookSingleImageAttrib.h"
#include "widgets/ebook/slides/EBookMultiImage.h"
#include "widgets/ebook/slides/EBookMultiImageAttrib.h"
#include "widgets/ebook/slides/EBookSlideImage.h"
#include "widgets/ebook/slides/EBookSlideImageAttrib.h"
#include "widgets/ebook/text/EBookText.h"
#include "widgets/ebook/text/EBookTextAttrib.h"

void registerEBookClasses()
{
    CourseStudy::setMaker([](VudirERer *document) -> std::unique_ptr<CourseStudy> {
        return std::make_unique<EBookCourseStudyManager>(document);
    });

    // In the order of their numbers.
    RuntimeClasses::add<EBookText>(601);
    RuntimeClasses::add<EBookTextAttrib>(602);
    RuntimeClasses::add<EBookVoice>(603);
    RuntimeClasses::add<EBookVoiceAttrib>(604);
    RuntimeClasses::add<EBookSingleImage>(605);
    RuntimeClasses::add<EBookSingleImageAttrib>(606);
    RuntimeClasses::add<EBookMultiImage>(607);
    RuntimeClasses::add<EBookMultiImageAttrib>(608);
    RuntimeClasses::add<EBookSlideImage>(609);
    RuntimeClasses::add<EBookSlideImageAttrib>(610);
    RuntimeClasses::add<EBookMedia>(611);
    RuntimeClasses::add<EBookMediaAttrib>(612);
    RuntimeClasses::add<EBookChart>(613);
    RuntimeClasses::add<EBookChartAttrib>(614);
    RuntimeClasses::add<EBookFigure>(615);
    RuntimeClasses::add<EBookFigureAttrib>(616);
    RuntimeClasses::add<EBookAnimationGroup>(617);
    RuntimeClasses::add<EBookAnimationGroupAttrib>(618);
    RuntimeClasses::add<EBookAvatar>(619);
    RuntimeClasses::add<EBookAvatarAttrib>(620);
    RuntimeClasses::add<EBookPage>(650);
    RuntimeClasses::add<EBookPageAttrib>(651);
    RuntimeClasses::add<EBookMultiMediaAtomCore>(658);
    RuntimeClasses::add<EBookMultiMediaAttrib>(659);
}
