#include "widgets/input/InputClasses.h"

#include "foundation/RuntimeClasses.h"
#include "widgets/input/AutoComplete.h"
#include "widgets/input/AutoCompleteAttrib.h"
#include "widgets/input/BindPopup.h"
#include "widgets/input/Check.h"
#include "widgets/input/CheckAttrib.h"
#include "widgets/input/Combo.h"
#include "widgets/input/ComboAttrib.h"
#include "widgets/input/Date.h"
#include "widgets/input/DateAttrib.h"
#include "widgets/input/Input.h"
#include "widgets/input/InputAttrib.h"
#include "widgets/input/InputSpinner.h"
#include "widgets/input/InputSpinnerAttrib.h"
#include "widgets/input/LabelNum.h"
#include "widgets/input/PopAttrib.h"
#include "widgets/input/Radio.h"
#include "widgets/input/RadioAttrib.h"

void registerInputClasses()
{
    RuntimeClasses::add<BindPopup>(36);
    RuntimeClasses::add<Check>(53);
    RuntimeClasses::add<Combo>(54);
    RuntimeClasses::add<Date>(55);
    RuntimeClasses::add<Input>(56);
    RuntimeClasses::add<LabelNum>(57);
    RuntimeClasses::add<Radio>(58);
    RuntimeClasses::add<CheckAttrib>(89);
    RuntimeClasses::add<ComboAttrib>(90);
    RuntimeClasses::add<DateAttrib>(91);
    RuntimeClasses::add<InputAttrib>(92);
    RuntimeClasses::add<RadioAttrib>(93);
    RuntimeClasses::add<LabelNumAttrib>(97);
    RuntimeClasses::add<PopAttrib>(99);
    RuntimeClasses::add<InputSpinner>(736);
    RuntimeClasses::add<InputSpinnerAttrib>(737);
    RuntimeClasses::add<AutoComplete>(742);
    RuntimeClasses::add<AutoCompleteAttrib>(743);
}
