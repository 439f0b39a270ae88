#include "support/EveryWidget.h"

#include "RuntimeStart.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/RuntimeClasses.h"
#include "samples/widgets/PageContainers.h"
#include "samples/widgets/WebMedia.h"

#include <QTest>

std::shared_ptr<sample::Widget> WidgetKind::addTo(sample::Form &form, const QString &widgetName, const QRect &rect,
                                                  int page) const
{
    const std::shared_ptr<sample::Widget> widget = sample::makeWidget(id);
    if (!widget)
        qFatal("samples/widgets/ does not describe %s", qPrintable(name));
    widget->record()->name = widgetName;
    widget->rect = rect;
    form.add(widget, page);
    if (const auto container = std::dynamic_pointer_cast<sample::TabViewAttrib>(widget->record())) {
        for (const char *title : {"First", "Second"}) {
            container->pages.append({.name = title});
            form.addPage().look.size = rect.size();
        }
    }
    if (const auto menu = std::dynamic_pointer_cast<sample::WebMenuAttrib>(widget->record()))
        menu->menuPath = "Main.QMX"; // AppBench has that menu
    return widget;
}

const std::vector<WidgetKind> &everyWidget()
{
    static const std::vector<WidgetKind> all = [] {
        startRuntime();
        std::vector<WidgetKind> kinds;
        for (int id = 0; id < RuntimeClasses::getCount(); ++id) {
            const StoredClass *type = RuntimeClasses::getRuntimeClass(id);
            if (type && std::dynamic_pointer_cast<CAtom>(type->create()))
                kinds.push_back({id, QString::fromLatin1(type->name)});
        }
        return kinds;
    }();
    return all;
}

void addEveryWidgetRow()
{
    QTest::addColumn<WidgetKind>("kind");
    for (const WidgetKind &kind : everyWidget())
        QTest::newRow(qPrintable(kind.name)) << kind;
}

const QList<WidgetPlace> &widgetPlaces()
{
    static const QList<WidgetPlace> places{{"FORM", 0, {10, 10}},         {"TABS", 50, {250, 10}},
                                           {"ACCORDION", 734, {10, 190}}, {"EXPAND", 688, {250, 190}},
                                           {"SCROLL", 698, {10, 370}},    {"DRAWER", 700, {130, 600}}};
    return places;
}

sample::Form formWithPlaces(const WidgetKind &kind, const std::function<void(sample::Form &, sample::Widget &)> &fill)
{
    sample::Form form(kind.name);
    QList<int> pages;
    int next = 1;
    for (const WidgetPlace &place : widgetPlaces()) {
        if (place.container == 0) {
            pages << 0;
            continue;
        }
        const auto container =
            WidgetKind{place.container, place.name}.addTo(form, place.name, {place.corner, QSize(220, 170)});
        if (const auto drawer = std::dynamic_pointer_cast<sample::SlidingViewAttrib>(container->record())) {
            drawer->state = sample::SlidingViewAttrib::Open;
            drawer->hasCover = false;
        }
        const bool hasHead = place.name == "EXPAND";
        pages << next + hasHead;
        next += 2;
    }
    for (int i = 0; i < widgetPlaces().size(); ++i) {
        const auto widget = kind.addTo(form, "IN_" + widgetPlaces()[i].name, {20, 40, 120, 60}, pages[i]);
        if (fill)
            fill(form, *widget);
    }
    return form;
}
