#!/bin/sh
# Draws the gachas' logos, on nothing; needs ImageMagick and the Noto fonts. Run it in the checkout.
set -e
to=content/Assets/2D/Texture/Gacha/Steady
font=$(fc-match -f '%{file}' 'Noto Sans CJK JP:bold')
parts=$(mktemp -d)
trap 'rm -r "$parts"' EXIT
mkdir -p $to

# $1: number, $2: the small line, $3: the large one, $4 to $6: the letters' upper and lower colour, and the edge
logo() {
    convert -background none -fill white -font "$font" -pointsize 190 label:"$3" -trim +repage \
        -bordercolor none -border 40 "$parts/letters.png"
    size=$(identify -format '%wx%h' "$parts/letters.png")
    convert -size "$size" gradient:"$4"-"$5" "$parts/letters.png" -compose CopyOpacity -composite \
        "$parts/filled.png"
    convert "$parts/letters.png" -channel A -morphology Dilate Disk:20 +channel -fill "$6" -colorize 100 \
        "$parts/edge.png"
    convert "$parts/letters.png" -channel A -morphology Dilate Disk:8 +channel -fill white -colorize 100 \
        "$parts/rim.png"
    convert "$parts/edge.png" "$parts/rim.png" -composite "$parts/filled.png" -composite \
        -background none -shear 8x0 -trim +repage "$parts/name.png"
    convert -background none -fill white -font "$font" -pointsize 64 label:"$2" -trim +repage \
        -bordercolor "$6" -border 36x18 -background none -shear 8x0 -trim +repage "$parts/line.png"
    convert -background none "$parts/line.png" "$parts/name.png" -gravity West -append -trim +repage \
        -resize 760x220 -background none -gravity NorthWest -extent 760x220 -depth 8 -strip \
        $to/GachaLogo_$1.png
}

logo 1 'いつでも会える' '桜町ガチャ' '#FFFFFF' '#FF8FB5' '#8C1F55'
logo 2 'チケットで会える' 'チケットガチャ' '#FFFDE6' '#FFC23D' '#7A4300'
logo 3 '最初の1回は無料' 'はじめてのガチャ' '#FFFFFF' '#7BE0A0' '#0F5C45'
logo 4 '期間限定ピックアップ' '雪の日のハル' '#FFFFFF' '#8FD0FF' '#1D3F8C'
logo 5 '有償ダイヤ限定・1回限り' 'UR確定10回ガチャ' '#FFF7C2' '#FFB01F' '#8C1220'
logo 6 '期間限定ピックアップ' '桜の下のミオ' '#FFFFFF' '#FFA3CB' '#3F7A2A'
for step in 1 2 3; do
    logo $((step + 6)) 'ステップアップガチャ' "STEP $step" '#FFFFFF' '#C79BFF' '#4B1C8C'
done
