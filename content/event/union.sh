#!/bin/sh
# Draws what the unions of the decisive battle like, and cuts its people and its background out of pictures of
# the game itself; needs ImageMagick. Run it in the checkout after
#     GALLERY=union-pictures ctest --test-dir build/test -R gallery
set -e
draw() {
    thing=$1
    shift
    convert -size 768x768 xc:none "$@" \( +clone -background '#00000070' -shadow 70x10+0+14 \) +swap -background none \
        -layers merge +repage -gravity center -extent 800x800 -filter Box -resize 400x400 -depth 8 -strip \
        content/event/Union_Theme_$thing.png
}

# Cherry blossom.
petal='path "M 384,384 C 250,300 270,110 340,70 L 384,120 L 428,70 C 498,110 518,300 384,384 Z"'
petals=''
for turn in 0 72 144 216 288; do
    petals="$petals translate 384,384 rotate $turn translate -384,-384 $petal translate 384,384 rotate -$turn translate -384,-384"
done
draw 1 -fill '#F7A8C4' -stroke '#E0719A' -strokewidth 12 -draw "$petals" -stroke none -fill '#FFE9F0' \
    -draw 'circle 384,384 384,474' -fill '#E5566D' -draw 'circle 384,384 384,412' \
    -draw 'circle 384,310 384,322' -draw 'circle 455,361 455,373' -draw 'circle 428,444 428,456' \
    -draw 'circle 340,444 340,456' -draw 'circle 313,361 313,373'
# A wave.
draw 2 -fill '#2F6FD0' -draw 'path "M 40,620 C 60,300 260,110 470,120 C 610,126 690,230 680,330 C 640,260 560,240 500,280 C 420,330 440,470 560,520 C 640,550 710,540 740,520 L 740,690 L 40,690 Z"' \
    -fill '#5FA0F5' -draw 'path "M 120,640 C 140,400 290,230 440,210 C 360,300 360,470 500,560 C 560,600 660,610 740,590 L 740,690 L 110,690 Z"' \
    -fill white -draw 'circle 676,336 676,372' -draw 'circle 616,268 616,306' -draw 'circle 540,246 540,276' \
    -draw 'circle 706,410 706,432' -draw 'circle 640,400 640,418' -draw 'circle 566,330 566,346'
# Fried noodles in a bun.
noodles=''
for i in 0 1 2 3 4 5 6 7; do
    x=$((150 + i * 62))
    noodles="$noodles path 'M $x,420 C $((x - 30)),340 $((x + 50)),300 $((x + 30)),370 C $((x + 10)),430 $((x + 80)),440 $((x + 70)),350'"
done
draw 3 -fill '#A8622A' -draw 'roundrectangle 60,270 708,640 180,180' -fill '#D9904A' -draw 'roundrectangle 70,330 698,628 150,150' \
    -fill '#E8AC66' -draw 'roundrectangle 110,470 658,560 45,45' -fill '#7A3F1C' -draw 'ellipse 384,380 286,86 0,360' \
    -fill none -stroke '#C98338' -strokewidth 26 -draw "$noodles" -stroke '#E5A95C' -strokewidth 12 -draw "$noodles" \
    -stroke none -fill '#E5304D' -draw 'roundrectangle 330,300 420,322 10,10' -draw 'roundrectangle 360,328 440,350 10,10' \
    -draw 'roundrectangle 340,354 408,374 10,10' -fill '#3F9C4B' -draw 'circle 220,350 220,360' -draw 'circle 270,400 270,410' \
    -draw 'circle 500,350 500,360' -draw 'circle 560,390 560,400' -draw 'circle 470,410 470,420' -draw 'circle 180,392 180,402'
# A bun like a melon.
draw 4 -fill '#B98A2E' -draw 'ellipse 384,450 320,230 0,360' -fill '#E8CF62' -draw 'ellipse 384,410 316,240 0,360' \
    -fill '#F3E38C' -draw 'ellipse 330,330 190,110 0,360' -fill none -stroke '#B99A35' -strokewidth 14 \
    -draw "path 'M 130,300 C 260,420 420,560 520,620' path 'M 220,220 C 340,330 520,480 640,540' path 'M 350,180 C 460,260 600,370 690,450'" \
    -draw "path 'M 640,300 C 520,420 350,560 250,620' path 'M 550,220 C 430,330 250,480 130,540' path 'M 420,178 C 310,260 170,370 84,450'" \
    -stroke none -fill '#FFFBE0' -draw 'circle 250,290 250,300' -draw 'circle 330,250 330,260' -draw 'circle 440,280 440,290' \
    -draw 'circle 300,380 300,390' -draw 'circle 520,360 520,370' -draw 'circle 400,420 400,430'
# A bottle of lemonade with its marble.
draw 5 -fill '#3D8FC9' -draw 'path "M 320,60 L 448,60 L 448,170 C 448,210 500,230 500,280 C 500,320 458,330 458,370 C 458,410 540,430 540,500 L 540,690 C 540,726 516,740 480,740 L 288,740 C 252,740 228,726 228,690 L 228,500 C 228,430 310,410 310,370 C 310,330 268,320 268,280 C 268,230 320,210 320,170 Z"' \
    -fill '#8FD3F4' -draw 'path "M 340,84 L 428,84 L 428,176 C 428,222 478,242 478,282 C 478,312 436,328 436,372 C 436,420 518,442 518,506 L 518,684 C 518,708 504,718 478,718 L 290,718 C 264,718 250,708 250,684 L 250,506 C 250,442 332,420 332,372 C 332,328 290,312 290,282 C 290,242 340,222 340,176 Z"' \
    -fill '#CDEFFF' -draw 'roundrectangle 274,520 306,690 16,16' -draw 'roundrectangle 352,96 370,176 9,9' \
    -fill '#2C77B5' -draw 'circle 384,282 384,326' -fill '#EAF9FF' -draw 'circle 368,266 368,280' \
    -fill '#E5566D' -draw 'roundrectangle 310,36 458,92 18,18' -fill white -draw 'circle 420,560 420,572' -draw 'circle 450,620 450,630' -draw 'circle 390,640 390,648'
# The school's roof.
draw 6 -fill '#F7B267' -draw 'circle 540,250 540,390' -fill '#8A93A8' -draw 'rectangle 40,560 728,720' -fill '#6C7690' -draw 'rectangle 40,560 728,596' \
    -fill none -stroke '#C7CEDD' -strokewidth 16 -draw 'line 40,330 728,330' -draw 'line 40,560 728,560' \
    -draw 'line 60,300 60,560' -draw 'line 190,300 190,560' -draw 'line 320,300 320,560' -draw 'line 450,300 450,560' -draw 'line 580,300 580,560' -draw 'line 708,300 708,560'
# The river's bank.
draw 7 -fill '#F7C667' -draw 'circle 384,260 384,410' -fill '#4C8DFF' -draw 'path "M 40,430 L 728,430 L 728,560 L 40,560 Z"' \
    -fill '#BFE0FF' -draw 'roundrectangle 120,460 300,476 8,8' -draw 'roundrectangle 420,490 640,506 8,8' \
    -fill '#4CA85A' -draw 'path "M 40,530 C 240,500 420,600 728,560 L 728,720 L 40,720 Z"' -fill '#6FCB74' \
    -draw 'path "M 130,560 L 150,480 L 170,560 Z"' -draw 'path "M 190,570 L 206,500 L 222,570 Z"' -draw 'path "M 560,590 L 578,510 L 596,590 Z"'

# A picture, what becomes of it, and its new name.
make() {
    if [ -f build/gallery/union-pictures-$1.png ]; then
        convert build/gallery/union-pictures-$1.png $2 -depth 8 -strip content/event/Union_$3.png
    fi
}
for person in 101 201 301 401; do
    make Chara_$person "-gravity center -crop 720x720+0+0 +repage -resize 600x600" Chara_$person
done
# Everything else stands before it.
make Bg "-blur 0x6" Bg
