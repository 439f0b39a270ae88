#include "host/ChartViewController.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/action/Action.h"
#include "host/ScreenParts.h"

void ChartViewController::open(Action &button)
{
    FormController *form = button.getUIViewController();
    CAtom *list = button.getDocument() ? button.getDocument()->getAtomByVaName(button.getRefProperVar()) : nullptr;
    if (form && list && ScreenParts::instance().drawChart)
        form->screen()->present(std::make_shared<ChartViewController>(*list, button), true);
}

ChartViewController::ChartViewController(CAtom &list, Action &button) : m_pList(&list), m_pButton(&button) {}

void ChartViewController::fill(plat::View &room)
{
    if (m_pList && m_pButton)
        ScreenParts::instance().drawChart(room, *m_pList, *m_pButton);
}
