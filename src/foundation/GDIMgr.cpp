#include "foundation/GDIMgr.h"

#include "foundation/ObjectBrush.h"
#include "foundation/ObjectFont.h"
#include "foundation/ObjectImage.h"
#include "foundation/ObjectPen.h"

void GDIMgr::serialize(CArchiveX &archive)
{
    for (Table &table : m_pmapGDI) {
        table = Table();
        table.objects.serialize(archive);
    }
}

ObjectPen *GDIMgr::getPen(int key) const
{
    return m_pmapGDI[Pens].objects.at<ObjectPen>(key);
}

ObjectBrush *GDIMgr::getBrush(int key) const
{
    return m_pmapGDI[Brushes].objects.at<ObjectBrush>(key);
}

ObjectFont *GDIMgr::getFont(int key) const
{
    return m_pmapGDI[Fonts].objects.at<ObjectFont>(key);
}

ObjectImage *GDIMgr::getImage(int key) const
{
    return m_pmapGDI[Images].objects.at<ObjectImage>(key);
}

int GDIMgr::getKeyFromPen(const std::shared_ptr<ObjectPen> &pen)
{
    return addObject(m_pmapGDI[Pens], pen);
}

int GDIMgr::getKeyFromBrush(const std::shared_ptr<ObjectBrush> &brush)
{
    return addObject(m_pmapGDI[Brushes], brush);
}

int GDIMgr::getKeyFromFont(const std::shared_ptr<ObjectFont> &font)
{
    return addObject(m_pmapGDI[Fonts], font);
}

int GDIMgr::getKeyFromImage(const std::shared_ptr<ObjectImage> &image)
{
    if (!image || image->imagePath().isEmpty())
        return -1;
    const CMapWordToOb &images = m_pmapGDI[Images].objects;
    for (const QVariant &key : images.getKeys()) {
        ObjectImage *present = images.at<ObjectImage>(key);
        if (present && present->compare(*image))
            return key.toInt();
    }
    return addObject(m_pmapGDI[Images], image);
}

int GDIMgr::addObject(Table &table, const std::shared_ptr<ObjectGDI> &object)
{
    if (!object)
        return -1;
    while (table.objects.containsKey(table.lowestFreeKey))
        ++table.lowestFreeKey; // no key is ever given back
    table.objects.setAt(table.lowestFreeKey, object);
    return table.lowestFreeKey;
}
