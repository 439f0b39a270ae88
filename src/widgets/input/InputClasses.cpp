#include "widgets/input/InputClasses.h"

#include "foundation/RuntimeClasses.h"
#include "widgets/input/Input.h"
#include "widgets/input/InputAttrib.h"
#include "widgets/input/InputSpinner.h"
#include "widgets/input/InputSpinnerAttrib.h"
#include "widgets/input/LabelNum.h"

void registerInputClasses()
{
    RuntimeClasses::add<Input>(56);
    RuntimeClasses::add<LabelNum>(57);
    RuntimeClasses::add<InputAttrib>(92);
    RuntimeClasses::add<LabelNumAttrib>(97);
    RuntimeClasses::add<InputSpinner>(736);
    RuntimeClasses::add<InputSpinnerAttrib>(737);
}
