#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/TableOwner.h"
#include "platform/services/Contacts.h"

namespace plat {

class Button;
class Label;

// The screen on which the user chooses one person of the address book.
class ContactPicker : public Controller, public BackKeyTaker, private TableOwner
{
public:
    ContactPicker(const QList<Contacts::Person> &people, std::function<void(const Contacts::Person *)> done);
    void viewLoaded() override;
    void resized() override;
    void backKeyPressed() override { choose(-1); }

private:
    int rowCount(Table &) override { return int(m_people.size()); }
    double rowHeight(Table &, int) override { return 56; }
    Cell *cell(Table &table, int row) override;
    void rowTapped(Table &, int row) override { choose(row); }
    void choose(int row); // -1: none

    QList<Contacts::Person> m_people;
    std::function<void(const Contacts::Person *)> m_done;
    Button *m_pCancel = nullptr; // the views belong to the controller's view
    Label *m_pTitle = nullptr;
    Table *m_pTable = nullptr;
};

} // namespace plat
