#pragma once

#include "engine/widget/Bindatom.h"

#include <vector>

// The base of lists and lookup popups: the form file names their bound widgets by order number.
class Virtual : public Bindatom
{
    STORED_CLASS(Virtual, Bindatom)
public:
    void serialize(CArchiveX &archive) override;
    void entWineBindatom(bool force) override;

protected:
    std::vector<int> m_aOrder;
};
