#include <gmock/gmock.h>

#include "platform/render/Svg.h"

using namespace platform;
using testing::HasSubstr;

namespace {

struct Case {
    const char* drawing;  // within the picture
    const char* fault;    // empty: it is drawn as it stands
};

TEST(Svg, WhatWouldNotBeDrawnAsMeantIsTold) {
    const Case cases[] = {
        {"<g transform='scale(2)'><path d='M0 0h9v9z' fill='#ffcc00' stroke='none'/></g>", ""},
        {"<title>A <b>jewel</b></title><metadata><rdf:RDF/></metadata><!-- <use/> --><rect width='9px' height='9'/>",
         ""},
        {"<linearGradient id='a' x1='10%' y2='0%'><stop offset='1' stop-color='#fff'/></linearGradient><circle r='5' "
         "fill='url(#a)'/>",
         ""},
        {"<radialGradient id='a' gradientUnits='userSpaceOnUse' cx='5' cy='5' r='5'/><circle r='5' "
         "style='fill:url(#a);stroke:none'/>",
         ""},
        {"<use xlink:href='#a'/>", "line 3, <use>: is not drawn"},
        {"<text x='1'>Hello</text>", "<text>: is not drawn"},
        {"<rect width='9' height='9' filter='url(#blur)'/>", "'filter' is dropped"},
        {"<rect width='9' height='9' style='clip-path:url(#a)'/>", "'clip-path' is dropped"},
        {"<rect width='50%' height='9'/>", "'width' takes a number"},
        {"<rect fill='orange'/>", "write 'orange' as #rrggbb"},
        {"<rect fill='#ffcc0080'/>", "write '#ffcc0080' as #rrggbb"},
        {"<rect fill='url(#a)'/><linearGradient id='a'/>", "no gradient above is named '#a'"},
        {"<linearGradient id='a' x1='0.5'/>", "'x1' is taken as a length"},
        {"<radialGradient id='a' cx='50%' fx='30%'/>", "'fx' is dropped"},
        {"<g opacity='.5'><path d=''/></g>", "'opacity' of a group"},
    };
    for (const Case& one : cases) {
        std::string text =
            "<?xml version=\"1.0\"?>\n<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\">\n" +
            std::string(one.drawing) + "\n</svg>";
        std::string faults;
        for (const SvgFault& fault : checkSvg(text)) faults += fault.text() + "\n";
        if (*one.fault)
            EXPECT_THAT(faults, HasSubstr(one.fault)) << one.drawing;
        else
            EXPECT_EQ(faults, "") << one.drawing;
    }
    EXPECT_EQ(checkSvg("").size(), 1u);
}

TEST(Svg, TheHeadSaysTheSize) {
    SvgHead head =
        readSvgHead(R"(<!-- drawn by hand --><svg viewBox="0 0 64,32" width="100px" data-border="1 2 3 4">)");
    EXPECT_EQ(head.width, 100);
    EXPECT_EQ(head.height, 32);
    EXPECT_EQ(head.top, 2);
    EXPECT_EQ(head.bottom, 4);
    EXPECT_EQ(readSvgHead("<html>").width, 0);
}

}  // namespace
