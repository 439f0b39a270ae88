#pragma once

#include "engine/roles/FormOpener.h"
#include "engine/widget/CAtom.h"

// Opens forms for a test, and remembers what it was asked for.
class TestOpener : public FormOpener
{
public:
    TestOpener() { setSharedInstance(this); }
    ~TestOpener() override { setSharedInstance(nullptr); }

    FormController *openModel(const FormRequest &request) override
    {
        models << request.model;
        parent = request.parentDoc;
        values.clear();
        for (const auto &carrier : request.refAtomList)
            values << carrier->getProperVar() + '=' + carrier->getDisplayData();
        return form;
    }
    void openMap(const QString &address, plat::Controller &) override { addresses << address; }
    void openPage(const QString &address, plat::Controller &) override { addresses << address; }

    FormController *form = nullptr; // what it opens, whatever is asked for
    QStringList models;
    QStringList addresses;

    // What the last form was opened with
    std::weak_ptr<VudirERer> parent;
    QStringList values; // what it takes over, as "CODE=1"
};
