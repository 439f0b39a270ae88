/*
 * Supplies two small widget classes and the stored descriptions that put them on a test form.
 * Making a description for the first time registers its runtime class, under 9001 or 9002, so a
 * test needs no setup of its own before it adds the widget. The widgets keep counters and a list
 * of calls, which a test reads after it has driven the form.
 */
#pragma once

#include "engine/widget/WidgetClasses.h"
#include "engine/widget/action/ActionAttrib.h"
#include "engine/widget/bases/Label.h"
#include "engine/widget/bases/Virtual.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Label.h"
#include "support/NoRows.h"
#include "support/TestForm.h"

// A caption that can be clicked, written as widget classes are meant to be.
class Card : public Label
{
    STORED_CLASS(Card, Label)
public:
    ~Card() override { ++gone; }
    void initControl() override { makeControl<plat::Label>(); }
    void drawItem() override
    {
        Label::drawItem();
        ++drawn;
        if (auto *label = control<plat::Label>())
            label->setText(getAttrib<LabelAttrib>()->getTitle());
    }
    bool hitTestEnded(const plat::Fingers &touches) override
    {
        Label::hitTestEnded(touches);
        // A touch that ends outside still passes through the base class, but it raises no event
        // and is not reported as handled.
        if (!isTouched(touches))
            return false;
        raiseEvent(53, {}, onClick);
        drawItem(); // the widget is still used after its event
        return true;
    }

    using CAtom::control;
    std::function<void()> onClick;
    int drawn = 0;
    // Shared by the whole program and not reset here, so a test should compare it with the value
    // it had before.
    static inline int gone = 0; // how many have been destroyed
};

// A list that writes down what it is asked to do.
class Rows : public Virtual, public NoRows
{
    STORED_CLASS(Rows, Virtual)
public:
    RowScroll *asRowScroll() override { return this; }
    void refreshCell(CAtom *atom) override { calls << "redraw " + atom->getProperVar(); }
    int callMagHandler(CAtom *atom, int eventId, int parameter) override
    {
        // An atom with the variable A, event 53 and parameter 0 are noted as "A 53 0".
        calls << QStringLiteral("%1 %2 %3").arg(atom->getProperVar()).arg(eventId).arg(parameter);
        return 0;
    }

    QStringList calls;
};

struct CardDescription : sample::WidgetOf<sample::ActionAttrib>
{
    explicit CardDescription(const QString &name = {}, const QRect &place = {20, 20, 200, 60}) : WidgetOf(9001)
    {
        // The initialiser of a static local runs once, however many descriptions are made.
        [[maybe_unused]] static const bool known = [] {
            RuntimeClasses::add<Card>(9001);
            return true;
        }();
        attrib.name = name;
        attrib.title = name;
        rect = place;
    }
};

struct RowsDescription : sample::VirtualWidget<sample::Attrib>
{
    explicit RowsDescription(const QString &name, const QRect &place = {0, 100, 100, 50}) : VirtualWidget(9002)
    {
        [[maybe_unused]] static const bool known = [] {
            RuntimeClasses::add<Rows>(9002);
            return true;
        }();
        attrib.name = name;
        rect = place;
    }
};
