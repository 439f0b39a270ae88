#pragma once

#include "samples/writer/Form.h"

#include <QList>
#include <QMetaType>
#include <QPoint>

#include <functional>

// A class of widgets that forms can hold.
struct WidgetKind
{
    int id = 0;   // by which files name the class
    QString name; // of the class

    // Puts a new one on a page of the form. A container gets two empty pages, which follow those that the form has.
    std::shared_ptr<sample::Widget> addTo(sample::Form &form, const QString &widgetName, const QRect &rect,
                                          int page = 0) const;
};

// All classes of widgets, as the program registers them, in the order of their numbers.
const std::vector<WidgetKind> &everyWidget();

// A row for each in the table of a test: QFETCH(WidgetKind, kind).
void addEveryWidgetRow();

// Where a widget may stand: on the form itself, or on a page of a container.
struct WidgetPlace
{
    QString name;
    int container; // the number of its class, 0: the form
    QPoint corner;
};
const QList<WidgetPlace> &widgetPlaces();

// In each place a widget of that kind, named after it: "IN_TABS". `fill` may change them.
sample::Form formWithPlaces(const WidgetKind &kind,
                            const std::function<void(sample::Form &, sample::Widget &)> &fill = {});

Q_DECLARE_METATYPE(WidgetKind)
