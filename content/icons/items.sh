#!/bin/sh
# Draws the icons of items, by the kind in their ids, and of styles' pieces; needs ImageMagick. Run it
# in the checkout.
set -e
draw() {
    icon=$1
    shift
    convert -size 768x768 xc:none "$@" -filter Box -resize 192x192 -depth 8 -strip content/icons/$icon.png
}
# Light, middle and dark sides.
gem() {
    draw $1 -fill "$5" -draw 'path "M 384,724 L 40,292 L 196,96 L 572,96 L 728,292 Z"' \
        -fill "$3" -draw 'path "M 40,292 L 196,96 L 272,292 Z M 496,292 L 384,724 L 272,292 Z"' \
        -fill "$2" -draw 'path "M 196,96 L 572,96 L 496,292 L 272,292 Z"' \
        -fill "$4" -draw 'path "M 40,292 L 272,292 L 384,724 Z M 572,96 L 728,292 L 496,292 Z"' \
        -fill white -draw 'path "M 222,124 L 372,124 L 306,262 L 276,262 Z"'
}
# Its face, edge and shade.
coin() {
    icon=$1 face=$2 edge=$3 shade=$4
    shift 4
    draw $icon -fill "$shade" -draw 'circle 384,400 384,740' -fill "$edge" -draw 'circle 384,376 384,716' \
        -fill "$face" -draw 'circle 384,376 384,656' "$@"
}
star='path "M 384,176 L 446,302 L 584,322 L 484,420 L 508,558 L 384,492 L 260,558 L 284,420 L 184,322 L 322,302 Z"'

gem Gem_1 '#A9CCFF' '#6BA5FF' '#3D7BF0' '#2555BC'
gem Gem_2 '#B4F5EC' '#6FE0D3' '#34B9B4' '#1E8589'
draw Item_7 -fill '#C94F80' -draw 'path "M 384,700 C 120,500 40,380 40,260 C 40,60 300,20 384,200 C 468,20 728,60 728,260 C 728,380 648,500 384,700 Z"' \
    -fill '#F58AB4' -draw 'path "M 384,640 C 160,470 90,370 90,262 C 90,100 310,80 384,260 C 458,80 678,100 678,262 C 678,370 608,470 384,640 Z"' \
    -fill '#FFD3E3' -draw 'ellipse 216,232 60,44 0,360'
draw Item_8 -fill none -stroke '#F4D9A0' -strokewidth 28 -draw 'path "M 384,190 C 250,40 330,10 384,60 C 438,10 518,40 384,190"' \
    -stroke none -fill '#9C2F33' -draw 'path "M 250,150 L 518,150 L 616,262 L 616,740 L 152,740 L 152,262 Z"' \
    -fill '#D9504A' -draw 'path "M 262,178 L 506,178 L 588,274 L 588,712 L 180,712 L 180,274 Z"' \
    -fill '#F4D9A0' -draw 'roundrectangle 286,300 482,660 20,20' \
    -fill '#D9504A' -draw 'circle 384,410 384,466' -draw 'path "M 384,500 L 440,560 L 384,620 L 328,560 Z"'
coin Item_9 '#F3C44B' '#FFE08A' '#A8741C' -fill '#FFF3C4' -draw "$star"
coin Item_12 '#E8B23A' '#FFD768' '#94651A' -fill '#94651A' -draw 'rectangle 294,286 474,466' \
    -fill '#FFF0BE' -draw 'rectangle 306,298 462,454' -fill '#94651A' -draw 'rectangle 330,322 438,430'
draw Item_13 -fill '#8A2FC0' -draw 'roundrectangle 24,196 744,612 40,40' -fill '#D96BFF' \
    -draw 'roundrectangle 24,180 744,584 40,40' -fill '#F2C4FF' -draw 'roundrectangle 64,220 704,544 20,20' \
    -fill '#D96BFF' -draw 'roundrectangle 76,232 692,532 14,14' \
    -fill white -draw "translate 384,386 scale 0.64,0.64 translate -384,-376 $star" \
    \( -size 768x768 xc:none -fill white -draw 'circle 24,384 24,444' -draw 'circle 744,384 744,444' \) \
    -compose DstOut -composite
for style in content/icons/StyleIcon_*.png; do
    name=$(basename $style .png)
    convert -size 768x768 xc:none -fill '#FFE08A' -draw 'path "M 384,8 L 712,196 L 712,572 L 384,760 L 56,572 L 56,196 Z"' \
        \( $style -resize 768x768 \( -size 768x768 xc:none -fill white \
        -draw 'path "M 384,64 L 664,224 L 664,544 L 384,704 L 104,544 L 104,224 Z"' \) -compose DstIn -composite \) \
        -compose Over -composite -filter Box -resize 192x192 -depth 8 -strip content/icons/PieceIcon_${name#StyleIcon_}.png
done
