#pragma once

#include "engine/widget/bases/Bindatom.h"

#include <vector>

// The base of lists and lookup popups: the form file names their bound widgets by order number.
class Virtual : public Bindatom
{
    STORED_CLASS(Virtual, Bindatom)
public:
    void serialize(CArchiveX &archive) override;
    void entWineBindatom(bool force) override;

    // A lookup popup opens its form for the values of its bound widgets, joined by "$$".
    virtual void onFormView(const QString & /*values*/) {}

protected:
    std::vector<int> m_aOrder;
};
