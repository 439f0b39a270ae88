#pragma once

#include <QSet>

class CAtom;
class VudirERer;

// Works out all formulas of a form, as after a load.
class FormFormulas
{
public:
    explicit FormFormulas(VudirERer &document) : m_document(document) {}
    void calculateAll();

private:
    void calculate(CAtom &atom);
    void workOut(CAtom &atom);

    VudirERer &m_document;
    QSet<const CAtom *> m_done;
};
