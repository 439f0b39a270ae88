#pragma once

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"

// What stands inside a view, at any depth and also when it is hidden, from back to front.
template <class Kind> QList<Kind *> viewsIn(const plat::View *parent)
{
    QList<Kind *> found;
    for (plat::View *inner : parent->views()) {
        if (auto *kind = dynamic_cast<Kind *>(inner))
            found.append(kind);
        found += viewsIn<Kind>(inner);
    }
    return found;
}

// The rearmost of these views; nullptr: there is none.
template <class Kind> Kind *viewIn(const plat::View *parent)
{
    return viewsIn<Kind>(parent).value(0);
}

inline plat::Button *buttonIn(const plat::View *parent, const QString &title)
{
    for (plat::Button *button : viewsIn<plat::Button>(parent)) {
        if (button->title() == title)
            return button;
    }
    return nullptr;
}

// The label with that text, which may be a button's; nullptr: there is none.
inline plat::Label *labelIn(const plat::View *parent, const QString &text)
{
    for (plat::Label *label : viewsIn<plat::Label>(parent)) {
        if (label->text() == text)
            return label;
    }
    return nullptr;
}

// What labels and buttons say, without the empty ones.
inline QStringList textsIn(const plat::View *parent)
{
    QStringList texts;
    for (const plat::Label *label : viewsIn<plat::Label>(parent)) {
        if (!label->text().isEmpty())
            texts.append(label->text());
    }
    return texts;
}
