#include "widgets/value/ValueClasses.h"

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
    RuntimeClasses::add<ProgressAttrib>(100);
    RuntimeClasses::add<Slider>(666);
    RuntimeClasses::add<SliderAttrib>(667);
    RuntimeClasses::add<RangeSlider>(690);
    RuntimeClasses::add<RangeSliderAttrib>(691);
    RuntimeClasses::add<RadialProgress>(692);
    RuntimeClasses::add<RadialProgressAttrib>(693);
    RuntimeClasses::add<ToggleSwitch>(704);
    RuntimeClasses::add<ToggleSwitchAttrib>(705);
    RuntimeClasses::add<VerticalProgress>(706);
    RuntimeClasses::add<VerticalProgressAttrib>(707);
    RuntimeClasses::add<VerticalSlider>(708);
    RuntimeClasses::add<VerticalSliderAttrib>(709);
    RuntimeClasses::add<RadialSlider>(710);
    RuntimeClasses::add<RadialSliderAttrib>(711);
    RuntimeClasses::add<VerticalRangeSlider>(712);
    RuntimeClasses::add<VerticalRangeSliderAttrib>(713);
    RuntimeClasses::add<RadialRangeSlider>(714);
    RuntimeClasses::add<RadialRangeSliderAttrib>(715);
    RuntimeClasses::add<RatingBar>(724);
    RuntimeClasses::add<RatingBarAttrib>(725);
}
