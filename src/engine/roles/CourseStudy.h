#pragma once

#include <memory>

class Action;
class AtomList;
class VudirERer;

// The guided learning steps of a book page. The book library makes them.
class CourseStudy
{
public:
    virtual ~CourseStudy() = default;

    virtual void formLoad(const AtomList &atoms) = 0; // the page's widgets in order
    virtual bool executeCourseStudy(Action *button) = 0;

    using Maker = std::unique_ptr<CourseStudy> (*)(VudirERer *document);
    static void setMaker(Maker maker);
    static std::unique_ptr<CourseStudy> make(VudirERer *document); // nullptr in programs without books
};
