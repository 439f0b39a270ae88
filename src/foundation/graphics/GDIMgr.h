#pragma once

#include "foundation/containers/CMapWordToOb.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/graphics/ObjectPen.h"

#include <functional>

// The pens, brushes, fonts and images of one form. Widgets keep keys; -1 means none. A key stays valid as long as the
// form, and a change at run time adds an entry.
class GDIMgr : public ISerializeX
{
    STORED_CLASS(GDIMgr, ISerializeX)
public:
    enum Kind { Pen = 0, Brush, FontKind, Image };

    void serialize(CArchiveX &archive) override { serializeGDI(archive); }
    bool serializeGDI(CArchiveX &archive);
    void locateImages(const std::function<QString(const QString &path)> &fileOf); // images that the form only names

    ObjectPen *getPen(int key) const { return m_maps[Pen].at<ObjectPen>(key); }
    ObjectBrush *getBrush(int key) const { return m_maps[Brush].at<ObjectBrush>(key); }
    ObjectFont *getFont(int key) const { return m_maps[FontKind].at<ObjectFont>(key); }
    ObjectImage *getImage(int key) const { return m_maps[Image].at<ObjectImage>(key); }

    int getKeyFromPen(const std::shared_ptr<ObjectPen> &pen) { return getBaseKey(Pen, pen); }
    int getKeyFromBrush(const std::shared_ptr<ObjectBrush> &brush) { return getBaseKey(Brush, brush); }
    int getKeyFromFont(const std::shared_ptr<ObjectFont> &font) { return getBaseKey(FontKind, font); }
    int getKeyFromImage(const std::shared_ptr<ObjectImage> &image) { return getBaseKey(Image, image); }

private:
    int getBaseKey(Kind kind, const std::shared_ptr<ObjectGDI> &object);

    CMapWordToObX m_maps[4]; // by kind
    int m_nNextKeys[4] = {}; // by kind: all lower keys are taken
};
