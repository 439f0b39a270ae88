#include "widgets/input/InputClasses.h"

#include "foundation/RuntimeClasses.h"
#include "widgets/input/Input.h"
#include "widgets/input/InputAttrib.h"

void registerInputClasses()
{
    RuntimeClasses::add<Input>(56);
    RuntimeClasses::add<InputAttrib>(92);
}
