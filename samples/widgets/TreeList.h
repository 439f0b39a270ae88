#pragma once

#include "samples/widgets/Lists.h"

// Describes the tree.
namespace sample {

struct TreeAttrib : BrowseAttrib
{
    enum Type { LevelKey, ParentAndChild, ScriptBuilt };

    TreeAttrib() { id = 83; }

    int type = LevelKey;
    QString rootTitle; // of a row above all; a null text: there is none

protected:
    void fields(Archive &archive) const override;
};

struct Tree : ListWidget<TreeAttrib>
{
    Tree() : ListWidget(44) {}
};

} // namespace sample
