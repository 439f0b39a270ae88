/*
 * Keeps a row's pictures in step with a list of images, reusing the picture views the cell already
 * has and adding or removing only the difference in number.
 */
#include "widgets/list/grid/GridTableViewCell.h"

#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"
#include "widgets/list/base/ListFrame.h"

void GridTableViewCell::setImages(const QList<Image> &images)
{
    // An equal list leaves the views untouched, so repainting an unchanged row costs nothing here.
    if (images == m_images)
        return;
    m_images = images;
    // Surplus views leave the content before their pointers are dropped from the vector.
    for (; qsizetype(m_imageViews.size()) > images.size(); m_imageViews.pop_back())
        m_imageViews.back()->remove();
    while (qsizetype(m_imageViews.size()) < images.size())
        m_imageViews.push_back(content->add<plat::ImageView>());
    auto view = m_imageViews.begin();
    for (const Image &image : images) {
        const char *box = image.kind == Image::Checked ? "button_check_on" : "button_check_off";
        (*view)->setFrame(image.frame);
        (*view++)->setPicture(image.kind == Image::Edge ? ListFrame::headerPicture(BrowseAtom::Unsorted)
                                                        : plat::Picture(plat::Bundle::image(box)));
    }
}
