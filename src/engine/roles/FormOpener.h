#pragma once

#include <QString>

#include <memory>
#include <vector>

class AppSetting;
class CAtom;
class FormController;
class VudirERer;

namespace plat {
class Controller;
class View;
} // namespace plat

// Which form to open, and from where.
struct FormRequest
{
    QString model;                         // name or path of the form
    std::shared_ptr<AppSetting> appSetting;
    std::vector<std::shared_ptr<CAtom>> refAtomList{}; // carry values that the new form takes over
    std::shared_ptr<VudirERer> parentDoc{};
    plat::View *fromView = nullptr;        // takes the form when isProperBntExec is set
    plat::Controller *fromController = nullptr;
    bool isProperBntExec = false;          // shown inside the calling form
};

// Opens forms, and the screens that widgets show over them. The app host sets the real one when the program starts.
class FormOpener
{
public:
    virtual ~FormOpener() = default;
    virtual FormController *openModel(const FormRequest &request) = 0;         // nullptr: no such form
    virtual void openMap(const QString &address, plat::Controller &from) = 0;  // a street address
    virtual void openPage(const QString &address, plat::Controller &from) = 0; // a web page

    static FormOpener *sharedInstance(); // nullptr in programs without screens
    static void setSharedInstance(FormOpener *opener);
};
