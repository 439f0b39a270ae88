#pragma once

#include "engine/document/page/AtomList.h"

class CArchiveX;
class DBMaster;
class GDIMgr;
class Information;
class OrderAtom;
class VudirERer;

// A list that reads widgets from a form file and ties each of them to its form.
class MultiList : public AtomList
{
public:
    void setDocument(VudirERer *document) { m_objDoc = document; }
    void setDBMaster(DBMaster *master) { m_objDBMaster = master; }
    void setGDIManager(GDIMgr *manager) { m_pGDIMgr = manager; }
    void setInformation(Information *information) { m_pInformation = information; }
    void setOrderAtom(OrderAtom *order) { m_pOrderAtom = order; }

    void serialize(CArchiveX &archive);
    int addToOperateMap(CAtom *atom); // each widget once; answers its index

private:
    VudirERer *m_objDoc = nullptr;
    DBMaster *m_objDBMaster = nullptr;
    GDIMgr *m_pGDIMgr = nullptr;
    Information *m_pInformation = nullptr;
    OrderAtom *m_pOrderAtom = nullptr;
};

// The widgets of a page, in file order.
class ATypeList : public MultiList
{};
