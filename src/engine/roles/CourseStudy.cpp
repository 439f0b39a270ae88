#include "engine/roles/CourseStudy.h"

namespace {
CourseStudy::Maker s_maker = nullptr;
}

void CourseStudy::setMaker(Maker maker)
{
    s_maker = maker;
}

std::unique_ptr<CourseStudy> CourseStudy::make(VudirERer *document)
{
    return s_maker ? s_maker(document) : nullptr;
}
