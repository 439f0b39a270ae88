#pragma once

#include "foundation/CMapWordToOb.h"

#include <array>

class ObjectBrush;
class ObjectFont;
class ObjectGDI;
class ObjectImage;
class ObjectPen;

// The pens, brushes, fonts and images of a form, which its widgets name by key. Key -1 is none. An object under a key
// never changes: whoever wants another colour asks for the key of a new object.
class GDIMgr : public ISerializeX
{
    STORED_CLASS(GDIMgr, ISerializeX)
public:
    void serialize(CArchiveX &archive) override;

    ObjectPen *getPen(int key) const;
    ObjectBrush *getBrush(int key) const;
    ObjectFont *getFont(int key) const;
    ObjectImage *getImage(int key) const;

    // The key of an equal object, else a new key. Only images ever equal each other; one without path gets -1.
    int getKeyFromPen(const std::shared_ptr<ObjectPen> &pen);
    int getKeyFromBrush(const std::shared_ptr<ObjectBrush> &brush);
    int getKeyFromFont(const std::shared_ptr<ObjectFont> &font);
    int getKeyFromImage(const std::shared_ptr<ObjectImage> &image);

private:
    struct Table
    {
        CMapWordToOb objects;
        int lowestFreeKey = 0;
    };
    static int addObject(Table &table, const std::shared_ptr<ObjectGDI> &object);

    enum Kind { Pens, Brushes, Fonts, Images };
    std::array<Table, 4> m_pmapGDI; // by Kind
};
