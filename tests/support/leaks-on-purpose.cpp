#include "platform/core/Program.h"
#include "platform/view/View.h"

// Several, since the address of one may still lie on the stack at the end.
[[gnu::noinline]] static void loseViews()
{
    for (int i = 0; i < 10; ++i)
        new plat::View;
}

// Passes when the leak checker reports these views. Where it is switched off, or lets too much pass, the other tests
// would pass in silence.
int main(int count, char **words)
{
    const plat::Program program(count, words, false);
    loseViews();
}
