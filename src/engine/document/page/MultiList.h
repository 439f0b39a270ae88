#pragma once

#include "engine/document/page/AtomList.h"

class CArchiveX;
class Information;
class VudirERer;

// A list that reads widgets from a form file and ties each of them to its form.
class MultiList : public AtomList
{
public:
    void setDocument(VudirERer *document) { m_objDoc = document; }
    void setInformation(Information *information) { m_pInformation = information; }

    void serialize(CArchiveX &archive);
    int addToOperateMap(CAtom *atom); // each widget once; answers its index

private:
    VudirERer *m_objDoc = nullptr;
    Information *m_pInformation = nullptr;
};

// The widgets of a page, in file order.
class ATypeList : public MultiList
{};
