#include "widgets/ebook/EBookClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/ebook/page/EBookAnimationGroup.h"
#include "widgets/ebook/page/EBookAnimationGroupAttrib.h"
#include "widgets/ebook/page/EBookCourseStudyManager.h"
#include "widgets/ebook/page/EBookPage.h"
#include "widgets/ebook/page/EBookPageAttrib.h"
#include "widgets/ebook/page/EBookVoice.h"
#include "widgets/ebook/page/EBookVoiceAttrib.h"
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
    RuntimeClasses::add<EBookAnimationGroup>(617);
    RuntimeClasses::add<EBookAnimationGroupAttrib>(618);
    RuntimeClasses::add<EBookPage>(650);
    RuntimeClasses::add<EBookPageAttrib>(651);
}
