#pragma once

#include "samples/writer/Form.h"
#include "support/Bench.h"

class CAtom;
class ModelViewController;
class VudirERer;

// The whole program with all its widgets, and on its screen one form of an app at a time, read from a file:
//
//     AppBench bench;
//     bench.open(form);
//     bench.tap(bench.find("SAVE")->getAtomView());
//     bench.close();
//     QCOMPARE(bench.faults().join('\n'), "");
class AppBench : public plat::Bench
{
public:
    AppBench();
    ~AppBench();

    void open(const sample::Form &form);  // and lets it come to rest
    void begin(const sample::Form &form); // to open it: it has not slid in yet
    bool isOpen() const { return !m_pForm.expired(); }
    void close(); // as its user does, with all that lies above it
    void rest();  // until nothing is under way any more

    VudirERer &document() const;
    CAtom *find(const QString &name) const; // nullptr: the form has no such widget
    QStringList faults() const;             // what the program has logged as errors

private:
    std::weak_ptr<ModelViewController> m_pForm;
};
