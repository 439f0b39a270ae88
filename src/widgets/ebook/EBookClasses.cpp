/*
 * Makes the book widgets known to the engine. Widget classes go to RuntimeClasses and their
 * records to RecordClasses, each under a number of its own, and a maker is set for the course
 * manager of a document. It has to run before a form with such widgets is loaded.
 */
#include "widgets/ebook/EBookClasses.h"

#include "engine/widget/RecordClasses.h"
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
    // The base class gets a function that makes the book version, so it need not know that class.
    // The declared return type converts the pointer to one to the base.
    // EBookSoundManager::voiceEnded casts a document's manager to this class and skips the course
    // if it is another.
    CourseStudy::setMaker([](VudirERer *document) -> std::unique_ptr<CourseStudy> {
        return std::make_unique<EBookCourseStudyManager>(document);
    });

    // In the order of their numbers.
    RuntimeClasses::add<EBookText>(601);
    // A record has the number after its widget's: 601 is the text widget and 602 its record. A new
    // pair should keep to this and must not reuse a number.
    RecordClasses::add<EBookTextAttrib>(602);
    RuntimeClasses::add<EBookVoice>(603);
    RecordClasses::add<EBookVoiceAttrib>(604);
    RuntimeClasses::add<EBookSingleImage>(605);
    RecordClasses::add<EBookSingleImageAttrib>(606);
    RuntimeClasses::add<EBookMultiImage>(607);
    RecordClasses::add<EBookMultiImageAttrib>(608);
    RuntimeClasses::add<EBookSlideImage>(609);
    RecordClasses::add<EBookSlideImageAttrib>(610);
    RuntimeClasses::add<EBookMedia>(611);
    RecordClasses::add<EBookMediaAttrib>(612);
    RuntimeClasses::add<EBookChart>(613);
    RecordClasses::add<EBookChartAttrib>(614);
    RuntimeClasses::add<EBookFigure>(615);
    RecordClasses::add<EBookFigureAttrib>(616);
    RuntimeClasses::add<EBookAnimationGroup>(617);
    RecordClasses::add<EBookAnimationGroupAttrib>(618);
    RuntimeClasses::add<EBookAvatar>(619);
    RecordClasses::add<EBookAvatarAttrib>(620);
    // The numbers jump from 620 to 650 here, and from 651 to 658 below. Widgets now have the even
    // number and records the odd one, but the record still follows its widget.
    RuntimeClasses::add<EBookPage>(650);
    RecordClasses::add<EBookPageAttrib>(651);
    RuntimeClasses::add<EBookMultiMediaAtomCore>(658);
    RecordClasses::add<EBookMultiMediaAttrib>(659);
}
