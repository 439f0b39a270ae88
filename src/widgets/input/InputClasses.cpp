/*
 * Enters the input widgets in RuntimeClasses and their attribute records in RecordClasses, each
 * under a fixed number.
 */
#include "widgets/input/InputClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/input/choice/Check.h"
#include "widgets/input/choice/CheckAttrib.h"
#include "widgets/input/choice/Combo.h"
#include "widgets/input/choice/ComboAttrib.h"
#include "widgets/input/choice/Date.h"
#include "widgets/input/choice/DateAttrib.h"
#include "widgets/input/choice/Radio.h"
#include "widgets/input/choice/RadioAttrib.h"
#include "widgets/input/lookup/BindPopup.h"
#include "widgets/input/lookup/PopAttrib.h"
#include "widgets/input/text/AutoComplete.h"
#include "widgets/input/text/AutoCompleteAttrib.h"
#include "widgets/input/text/Input.h"
#include "widgets/input/text/InputAttrib.h"
#include "widgets/input/text/InputSpinner.h"
#include "widgets/input/text/InputSpinnerAttrib.h"
#include "widgets/input/text/LabelNum.h"

// A widget and its record have separate numbers: Check is 53 and CheckAttrib 89, InputSpinner is
// 736 and InputSpinnerAttrib 737. The numbers follow no rule that could be computed, so a new
// class needs a line of its own here and its header above. Choice is not entered, because its pure
// virtual methods mean that no object of it can be made.
void registerInputClasses()
{
    RuntimeClasses::add<BindPopup>(36);
    RuntimeClasses::add<Check>(53);
    RuntimeClasses::add<Combo>(54);
    RuntimeClasses::add<Date>(55);
    RuntimeClasses::add<Input>(56);
    RuntimeClasses::add<LabelNum>(57);
    RuntimeClasses::add<Radio>(58);
    RecordClasses::add<CheckAttrib>(89);
    RecordClasses::add<ComboAttrib>(90);
    RecordClasses::add<DateAttrib>(91);
    RecordClasses::add<InputAttrib>(92);
    RecordClasses::add<RadioAttrib>(93);
    RecordClasses::add<LabelNumAttrib>(97);
    RecordClasses::add<PopAttrib>(99);
    RuntimeClasses::add<InputSpinner>(736);
    RecordClasses::add<InputSpinnerAttrib>(737);
    RuntimeClasses::add<AutoComplete>(742);
    RecordClasses::add<AutoCompleteAttrib>(743);
}
