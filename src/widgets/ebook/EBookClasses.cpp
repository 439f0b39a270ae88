#include "widgets/ebook/EBookClasses.h"

#include "foundation/archive/RuntimeClasses.h"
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
    RuntimeClasses::add<EBookAnimationGroup>(617);
    RuntimeClasses::add<EBookAnimationGroupAttrib>(618);
    RuntimeClasses::add<EBookAvatar>(619);
    RuntimeClasses::add<EBookAvatarAttrib>(620);
    RuntimeClasses::add<EBookPage>(650);
    RuntimeClasses::add<EBookPageAttrib>(651);
}
