#include "widgets/value/ValueClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/value/RatingBar.h"
#include "widgets/value/RatingBarAttrib.h"
#include "widgets/value/ToggleSwitch.h"
#include "widgets/value/ToggleSwitchAttrib.h"
#include "widgets/value/progress/GaugeAttrib.h"
#include "widgets/value/progress/Progress.h"
#include "widgets/value/progress/RadialProgress.h"
#include "widgets/value/slider/RadialRangeSlider.h"
#include "widgets/value/slider/RadialSlider.h"
#include "widgets/value/slider/RangeSliderAttrib.h"
#include "widgets/value/slider/SliderAttrib.h"
#include "widgets/value/slider/VerticalRangeSlider.h"

void registerValueClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Progress>(48);
    RecordClasses::add<ProgressAttrib>(100);
    RuntimeClasses::add<Slider>(666);
    RecordClasses::add<SliderAttrib>(667);
    RuntimeClasses::add<RangeSlider>(690);
    RecordClasses::add<RangeSliderAttrib>(691);
    RuntimeClasses::add<RadialProgress>(692);
    RecordClasses::add<RadialProgressAttrib>(693);
    RuntimeClasses::add<ToggleSwitch>(704);
    RecordClasses::add<ToggleSwitchAttrib>(705);
    RuntimeClasses::add<VerticalProgress>(706);
    RecordClasses::add<VerticalProgressAttrib>(707);
    RuntimeClasses::add<VerticalSlider>(708);
    RecordClasses::add<VerticalSliderAttrib>(709);
    RuntimeClasses::add<RadialSlider>(710);
    RecordClasses::add<RadialSliderAttrib>(711);
    RuntimeClasses::add<VerticalRangeSlider>(712);
    RecordClasses::add<VerticalRangeSliderAttrib>(713);
    RuntimeClasses::add<RadialRangeSlider>(714);
    RecordClasses::add<RadialRangeSliderAttrib>(715);
    RuntimeClasses::add<RatingBar>(724);
    RecordClasses::add<RatingBarAttrib>(725);
}
