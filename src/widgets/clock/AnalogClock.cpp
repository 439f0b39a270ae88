#include "widgets/clock/AnalogClock.h"

#include "foundation/graphics/ObjectImage.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "widgets/clock/AnalogClockAttrib.h"
#include "widgets/clock/ClockView.h"

void AnalogClock::setTime(double seconds)
{
    m_setTime = timeOfDay(seconds);
    if (auto *view = control<ClockView>())
        view->updateClock(m_setTime);
}

QString AnalogClock::getTime() const
{
    return plat::Device::now().time().toString("HHmmss");
}

void AnalogClock::initControl()
{
    const auto *attrib = getAttrib<AnalogClockAttrib>();
    auto *view = attrib ? makeControl<ClockView>() : nullptr;
    if (!view)
        return;
    const ObjectImage *designed = attrib->getImage(attrib->clockImageKey());
    const QImage face = designed ? designed->getImage() : QImage();
    view->setPicture(face.isNull() ? plat::Bundle::image("Clock") : face);
    if (attrib->autoPlay())
        view->start();
    else if (m_setTime.isValid())
        view->updateClock(m_setTime);
}

void AnalogClock::closeAtom()
{
    if (auto *view = control<ClockView>())
        view->stop();
}
