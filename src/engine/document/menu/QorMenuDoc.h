#pragma once

#include "engine/document/menu/MenuItemX.h"

// The menu with which an app may begin in place of a form.
class QorMenuDoc
{
public:
    [[nodiscard]] bool open(const QString &path); // a file ".QMU"
    // Its entries are the first ones that the user sees. Null until a file was opened.
    const std::shared_ptr<MenuItemX> &getRootOfNode() const { return m_rootOfMenuItem; }

private:
    std::shared_ptr<MenuItemX> m_rootOfMenuItem;
};
